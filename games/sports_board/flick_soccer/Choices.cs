using Whale.Engine.Storage;

namespace Whale.SportsBoard.FlickSoccer;

/// <summary>Reads what the player has chosen. Choices are saved as numbers, and an invalid number counts as no choice.</summary>
static class Choices
{
    public static int GetChoice(this Settings settings, string key, int count, int fallback = 0)
    {
        var choice = settings.GetInt(key, fallback);
        return choice >= 0 && choice < count ? choice : fallback;
    }

    public static int GetTeam(this Settings settings, string key, int fallback = 0) => settings.GetChoice(key, zmzqTeamsManager.Countries.Length, fallback);

    public static int GetFormation(this Settings settings, string key) => settings.GetChoice(key, zmzqFormationManager.formations);

    /// <summary>Returns the number of matches that were played in the cup.</summary>
    public static int GetCupLevel(this Settings settings) => settings.GetChoice("TorunamentLevel", zmzqTournamentManager.LastLevel + 1);
}
