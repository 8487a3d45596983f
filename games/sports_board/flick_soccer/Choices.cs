using Whale.Engine.Storage;

namespace Whale.SportsBoard.FlickSoccer;

/// <summary>Reads the player's choices from the settings. An invalid number counts as no choice.</summary>
static class Choices
{
    // These settings are misspelled, but tournaments have been saved under these names.
    public const string TournamentLevelSetting = "TorunamentLevel";
    public const string TournamentResultSetting = "TorunamentMatchResult";

    public static int GetChoice(this Settings settings, string key, int count, int fallback = 0)
    {
        var choice = settings.GetInt(key, fallback);
        var isValid = choice >= 0 && choice < count;
        return isValid ? choice : fallback;
    }

    public static int GetTeam(this Settings settings, string key, int fallback = 0) =>
        settings.GetChoice(key, zmzqTeamsManager.Countries.Length, fallback);

    public static int GetFormation(this Settings settings, string key) =>
        settings.GetChoice(key, count: zmzqFormationManager.formations);

    /// <summary>Returns the stage of the tournament, from 0 for the quarter-finals to 2 for the final. After the final it is 3.</summary>
    public static int GetTournamentLevel(this Settings settings) =>
        settings.GetChoice(TournamentLevelSetting, count: zmzqTournamentManager.LevelAfterFinal + 1);

    /// <summary>Saves the result of a match in the tournament, which then continues with its next stage.</summary>
    public static void SaveTournamentMatch(this Settings settings, bool isWon)
    {
        settings.Set(TournamentResultSetting, isWon ? 1 : 0);
        settings.Set(TournamentLevelSetting, settings.GetTournamentLevel() + 1);
    }
}
