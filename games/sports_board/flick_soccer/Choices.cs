using Whale.Engine.Storage;

namespace Whale.SportsBoard.FlickSoccer;

/// <summary>What was chosen is kept as a number. If that says nothing that can be chosen, it counts as never chosen.</summary>
static class Choices
{
    public static int GetChoice(this Settings settings, string key, int count, int fallback = 0)
    {
        var choice = settings.GetInt(key, fallback);
        return choice >= 0 && choice < count ? choice : fallback;
    }

    public static int GetTeam(this Settings settings, string key, int fallback = 0) => settings.GetChoice(key, zmzqTeamsManager.Countries.Length, fallback);

    public static int GetFormation(this Settings settings, string key) => settings.GetChoice(key, zmzqFormationManager.formations);

    /// <summary>The matches that were played in the cup.</summary>
    public static int GetCupLevel(this Settings settings) => settings.GetChoice("TorunamentLevel", zmzqTournamentManager.LastLevel + 1);
}
