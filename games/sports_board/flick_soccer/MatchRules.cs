using Whale.Engine.Storage;

namespace Whale.SportsBoard.FlickSoccer;

/// <summary>What was chosen for a match on the panels before it.</summary>
/// <param name="IsCrazy">All flick whenever they like.</param>
/// <param name="ShootPower">How hard the computer flicks.</param>
/// <param name="IsInCup">Whether only who wins it plays on.</param>
public sealed record MatchRules(bool IsTwoPlayers, bool IsCrazy, bool IsPenalty, float Seconds, float ShootPower, bool IsInCup)
{
    const float PenaltyPower = 36, CrazyPower = 7, Power = 20;

    /// <summary>By the choice of its time.</summary>
    static readonly float[] Lengths = [180, 300, 480];

    public static MatchRules Chosen(Settings settings)
    {
        var league = Is("IsLeague") ? zmzqLeagueManager.All[settings.GetChoice("LeagueID", zmzqLeagueManager.All.Length)] : null;
        var isPenalty = Is("IsPenalty");
        return new(
            Is("GameMode"), Is("IsCrazyMode"), isPenalty,
            league?.Duration ?? Lengths[settings.GetChoice("GameTime", Lengths.Length)],
            isPenalty ? PenaltyPower : Is("IsCrazyMode") ? CrazyPower : Power,
            Is("IsTournament"));

        bool Is(string mode) => settings.GetInt(mode) == 1;
    }
}
