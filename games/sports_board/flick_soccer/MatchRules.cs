using Whale.Engine.Storage;

namespace Whale.SportsBoard.FlickSoccer;

/// <summary>What was chosen for a match on the panels before it.</summary>
/// <param name="IsCrazy">All flick whenever they like.</param>
/// <param name="ShootPower">How hard the computer flicks.</param>
public sealed record MatchRules(bool IsTwoPlayers, bool IsCrazy, bool IsPenalty, float Seconds, float ShootPower)
{
    const float PenaltyPower = 20, CrazyPower = 7, TournamentPower = 12;

    /// <summary>The later the match of a tournament, the harder.</summary>
    const float MorePowerAtEachLevel = 2;

    /// <summary>By the choice of its time.</summary>
    static readonly float[] Lengths = [180, 300, 480];

    public static MatchRules Chosen(Settings settings)
    {
        var league = Is("IsLeague") ? zmzqLeagueManager.All[settings.GetInt("LeagueID")] : null;
        var isPenalty = Is("IsPenalty");
        var level = Is("IsTournament") ? settings.GetInt("TorunamentLevel") : 0;
        return new(
            Is("GameMode"), Is("IsCrazyMode"), isPenalty,
            league?.Duration ?? Lengths[settings.GetInt("GameTime")],
            isPenalty ? PenaltyPower : Is("IsCrazyMode") ? CrazyPower : league?.ShootPower ?? TournamentPower + level * MorePowerAtEachLevel);

        bool Is(string mode) => settings.GetInt(mode) == 1;
    }
}
