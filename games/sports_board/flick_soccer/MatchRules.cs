using Whale.Engine.Storage;

namespace Whale.SportsBoard.FlickSoccer;

/// <summary>The rules that the player has chosen for a match.</summary>
/// <param name="IsCrazy">Whether both teams may flick at any time, instead of taking turns.</param>
/// <param name="ShootPower">Strength of the computer's flicks.</param>
/// <param name="IsInTournament">Whether the match belongs to a tournament, where only the winner continues.</param>
public sealed record MatchRules(bool IsTwoPlayers, bool IsCrazy, bool IsPenalty, float Seconds, float ShootPower, bool IsInTournament)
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
            IsTwoPlayers: IsChosen("GameMode"), // Despite the name, this mode is only the one for two players.
            isCrazy,
            isPenalty,
            IsChosen("IsLeague") ? LeagueSeconds(settings) : chosenDuration,
            shootPower,
            IsInTournament: IsChosen("IsTournament"));

        bool IsChosen(string mode) => settings.GetInt(mode) == 1;
    }

    static float LeagueSeconds(Settings settings)
    {
        var leagues = zmzqLeagueManager.All;
        return leagues[settings.GetChoice("LeagueID", leagues.Length)].Duration;
    }
}
