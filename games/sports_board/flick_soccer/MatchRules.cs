using Whale.Engine.Storage;

namespace Whale.SportsBoard.FlickSoccer;

/// <summary>The rules that the player has chosen for a match.</summary>
/// <param name="IsCrazy">Whether both teams may flick at any time.</param>
/// <param name="ShootPower">Strength of the computer's flicks.</param>
/// <param name="IsInCup">Whether the match belongs to a tournament, where only the winner continues.</param>
public sealed record MatchRules(bool IsTwoPlayers, bool IsCrazy, bool IsPenalty, float Seconds, float ShootPower, bool IsInCup)
{
    const float PenaltyShootPower = 36;
    const float CrazyShootPower = 10;
    const float NormalShootPower = 20;

    /// <summary>Possible durations of a match in seconds, in the order in which the player can choose them.</summary>
    static readonly float[] Durations = [180, 300, 480];

    public static MatchRules Chosen(Settings settings)
    {
        var isCrazy = IsChosen("IsCrazyMode");
        var isPenalty = IsChosen("IsPenalty");
        var chosenDuration = Durations[settings.GetChoice("GameTime", Durations.Length)];
        var shootPower = NormalShootPower;
        if (isCrazy) shootPower = CrazyShootPower;
        if (isPenalty) shootPower = PenaltyShootPower;
        return new(
            IsTwoPlayers: IsChosen("GameMode"),
            isCrazy,
            isPenalty,
            IsChosen("IsLeague") ? LeagueSeconds(settings) : chosenDuration,
            shootPower,
            IsInCup: IsChosen("IsTournament"));

        bool IsChosen(string mode) => settings.GetInt(mode) == 1;
    }

    static float LeagueSeconds(Settings settings)
    {
        var leagues = zmzqLeagueManager.All;
        return leagues[settings.GetChoice("LeagueID", leagues.Length)].Duration;
    }
}
