using Whale.Engine.Storage;

namespace Whale.SportsBoard.FlickSoccer;

/// <summary>The rules that the player has chosen for a match.</summary>
/// <param name="IsCrazy">Whether both teams may flick at any time.</param>
/// <param name="ShootPower">Strength of the computer's flicks.</param>
/// <param name="IsInCup">Whether the match belongs to a tournament, where only the winner continues.</param>
public sealed record MatchRules(bool IsTwoPlayers, bool IsCrazy, bool IsPenalty, float Seconds, float ShootPower, bool IsInCup)
{
    const float PenaltyPower = 36, CrazyPower = 10, Power = 20;

    /// <summary>Possible durations of a match in seconds, in the order in which the player can choose them.</summary>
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
