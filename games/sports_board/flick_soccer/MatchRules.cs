using Whale.Engine.Storage;

namespace Whale.SportsBoard.FlickSoccer;

/// <summary>The rules that the player has chosen for a match.</summary>
/// <param name="IsCrazy">Whether both teams may flick at any time, instead of taking turns.</param>
/// <param name="ComputerStrength">Strength of the computer's flicks.</param>
/// <param name="IsInTournament">Whether the match belongs to a tournament, where only the winner continues.</param>
public sealed record MatchRules(bool IsTwoPlayers, bool IsCrazy, bool IsPenalty, float Seconds, float ComputerStrength, bool IsInTournament)
{
    // Strength of the computer's flicks, as fractions of its shootPower.
    const float PenaltyStrength = 0.9f;
    const float CrazyStrength = 0.25f;
    const float NormalStrength = 0.5f;

    /// <summary>Possible durations of a match in seconds, in the order in which the player can choose them.</summary>
    static readonly float[] Durations = [180, 300, 480];

    /// <param name="shootPower">See <see cref="zmzqUnifiedSceneManager.shootPower"/>.</param>
    public static MatchRules Chosen(Settings settings, float shootPower)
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
            computerStrength * shootPower,
            IsInTournament: IsChosen("IsTournament"));

        bool IsChosen(string mode) => settings.GetInt(mode) == 1;
    }

    static float LeagueSeconds(Settings settings)
    {
        var leagues = zmzqLeagueManager.All;
        return leagues[settings.GetChoice("LeagueID", leagues.Length)].Duration;
    }
}
