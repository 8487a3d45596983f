namespace Whale.SportsBoard.FlickSoccer;

/// <summary>The leagues in which the child plays against the computer.</summary>
public static class zmzqLeagueManager
{
    public static readonly League[] All =
    [
        new(25, 0, 120, "hatching-chick"), new(80, 25, 60, "rabbit-face"), new(150, 50, 120, "cat-face"),
        new(500, 200, 150, "fox"), new(1000, 300, 180, "wolf"), new(1500, 500, 90, "bear"),
        new(800, 250, 120, "tiger-face"), new(1500, 500, 90, "lion"), new(5000, 2000, 120, "dragon-face"),
    ];
}

/// <param name="Duration">Duration of a match in seconds.</param>
/// <param name="Animal">Icon of the league.</param>
public sealed record League(int Prize, int Entryfee, int Duration, string Animal);
