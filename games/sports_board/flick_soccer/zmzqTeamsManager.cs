namespace Whale.SportsBoard.FlickSoccer;

/// <summary>Countries of the teams, and the settings that make some teams stronger than others.</summary>
public static class zmzqTeamsManager
{
    /// <summary>Country code of each team.</summary>
    public static readonly string[] Countries =
    [
        "cn", "br", "de", "fr", "ar", "es", "it", "gb", "nl", "pt", "jp", "kr", "us", "mx", "se", "ch",
        "be", "dk", "hr", "pl", "ca", "au", "za", "ng", "ma", "eg", "sn", "cm", "tr", "gr", "no", "jm",
    ];

    static readonly TeamSettings Unknown = new(3, 3, 0);

    /// <summary>Power, time and aim of each team, in the order of <see cref="Countries"/>.</summary>
    static readonly TeamSettings[] Teams =
    [
        new(7, 5, 3), new(5, 6, 5), new(4, 8, 2), new(3, 6, 6), new(9, 3, 2), new(3, 10, 3), new(5, 7, 4), new(4, 9, 5),
        new(8, 3, 7), new(5, 6, 2), new(3, 9, 5), new(5, 6, 2), new(4, 8, 4), new(3, 6, 6), new(9, 3, 2), new(3, 10, 3),
        new(5, 7, 4), new(4, 9, 5), new(8, 3, 7), new(5, 6, 2), new(3, 9, 5), new(5, 6, 2), new(4, 8, 4), new(3, 6, 6),
        new(9, 3, 2), new(3, 10, 3), new(5, 7, 4), new(4, 9, 5), new(8, 3, 7), new(5, 6, 2), new(3, 9, 5), new(4, 3, 5),
    ];

    public static TeamSettings getTeamSettings(int team) => team >= 0 && team < Teams.Length ? Teams[team] : Unknown;
}

/// <param name="Power">Strength of the team's flicks, from 3 (weak) to 9 (strong).</param>
/// <param name="Time">Additional seconds for each turn.</param>
/// <param name="Aim">Number of additional dots in front of the arrow, which help to aim.</param>
public readonly record struct TeamSettings(int Power, int Time, int Aim);
