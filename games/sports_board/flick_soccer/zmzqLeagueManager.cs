namespace Whale.SportsBoard.FlickSoccer;

/// <summary>
/// The leagues in which the child plays against the computer. Despite its name, this class is only a list. The settings store the index of
/// the chosen league.
/// </summary>
public static class zmzqLeagueManager
{
    public static readonly League[] All =
    [
        new(Prize: 25, Entryfee: 0, Duration: 120, "hatching-chick"),
        new(Prize: 80, Entryfee: 25, Duration: 60, "rabbit-face"),
        new(Prize: 150, Entryfee: 50, Duration: 120, "cat-face"),
        new(Prize: 500, Entryfee: 200, Duration: 150, "fox"),
        new(Prize: 1000, Entryfee: 300, Duration: 180, "wolf"),
        new(Prize: 1500, Entryfee: 500, Duration: 90, "bear"),
        new(Prize: 800, Entryfee: 250, Duration: 120, "tiger-face"), // This league is meant to be cheaper than the previous one.
        new(Prize: 1500, Entryfee: 500, Duration: 90, "lion"),
        new(Prize: 5000, Entryfee: 2000, Duration: 120, "dragon-face"),
    ];
}

/// <param name="Duration">Duration of a match in seconds.</param>
/// <param name="Animal">Icon of the league.</param>
public sealed record League(int Prize, int Entryfee, int Duration, string Animal);
