using Whale.Engine.Storage;

namespace Whale.SportsBoard.FlickSoccer;

/// <summary>The rules that the player has chosen for a match.</summary>
/// <param name="IsCrazy">Whether both teams may flick at any time, instead of taking turns.</param>
/// <param name="ComputerStrength">Strength of the computer's flicks.</param>
/// <param name="IsInTournament">Whether the match belongs to a tournament, where only the winner continues.</param>
public sealed record MatchRules(bool IsTwoPlayers, bool IsCrazy, bool IsPenalty, float Seconds, float ComputerStrength, bool IsInTournament)
{
    const float PenaltyStrength = 36;
    const float CrazyStrength = 10;
    const float NormalStrength = 20;

    /// <summary>Possible durations of a match in seconds, in the order in which the player can choose them.</summary>
    static readonly float[] Durations = [180, 300, 480];

    public static MatchRules Chosen(Settings settings)
    {
        var isCrazy = IsChosen("IsCrazyMode");
        var isPenalty = IsChosen("IsPenalty");
        var chosenDuration = Durations[settings.GetChoice("GameTime", Durations.Length)];
        var computerStrength = NormalStrength;
        if (isCrazy) computerStrength = CrazyStrength;
        if (isPenalty) computerStrength = PenaltyStrength;
        return new(
            IsTwoPlayers: IsChosen("GameMode"), // Despite its name, this setting only says whether two players play.
            isCrazy,
            isPenalty,
            IsChosen("IsLeague") ? LeagueSeconds(settings) : chosenDuration,
            computerStrength,
            IsInTournament: IsChosen("IsTournament"));

        bool IsChosen(string mode) => settings.GetInt(mode) == 1;
    }

    static float LeagueSeconds(Settings settings)
    {
        var leagues = zmzqLeagueManager.All;
        return leagues[settings.GetChoice("LeagueID", leagues.Length)].Duration;
    }
}
