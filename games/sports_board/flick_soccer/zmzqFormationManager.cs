namespace Whale.SportsBoard.FlickSoccer;

/// <summary>The possible formations of five discs in the left half of the field. The goalkeeper is the first disc.</summary>
public static class zmzqFormationManager
{
    /// <summary>Number of formations.</summary>
    public const int formations = 5;

    /// <summary>Vertical position of the field's centre.</summary>
    public const float yFixer = -0.75f;

    static readonly Vector2[][] Positions =
    [
        [new(-15, 0), new(-10, 5), new(-10, -5), new(-4.5f, 2), new(-4.5f, -2)],
        [new(-14, 0), new(-9.5f, 0), new(-7, 3.5f), new(-7, -3.5f), new(-3, 0)],
        [new(-15, 0), new(-11, 3.5f), new(-11, -3.5f), new(-6, 0), new(-3, 0)],
        [new(-14, 0), new(-11, 5.5f), new(-11, 2), new(-11, -2), new(-11, -5.5f)],
        [new(-15, 0), new(-12.5f, 2.5f), new(-9, 4.5f), new(-5, 5.5f), new(-1.5f, 5.5f)],
    ];

    public static Vector2 getPositionInFormation(int formation, int disc) => Positions[formation][disc] + new Vector2(0, yFixer);
}
