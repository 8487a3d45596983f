namespace Whale.SportsBoard.FlickSoccer;

/// <summary>The leagues in which a child meets the computer. Each plays harder than the one before.</summary>
public static class zmzqLeagueManager
{
    public static readonly League[] All =
    [
        new(25, 0, 120, 10, "hatching-chick"), new(80, 25, 60, 11.5f, "rabbit-face"), new(150, 50, 120, 13, "cat-face"),
        new(500, 200, 150, 14.5f, "fox"), new(1000, 300, 180, 16, "wolf"), new(1500, 500, 90, 17.5f, "bear"),
        new(800, 250, 120, 19, "tiger-face"), new(1500, 500, 90, 20.5f, "lion"), new(5000, 2000, 120, 22, "dragon-face"),
    ];
}

/// <param name="Duration">The seconds of a match.</param>
/// <param name="ShootPower">How hard the computer flicks.</param>
/// <param name="Animal">Its sign.</param>
public sealed record League(int Prize, int Entryfee, int Duration, float ShootPower, string Animal);
