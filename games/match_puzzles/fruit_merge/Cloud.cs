namespace Whale.MatchPuzzles.FruitMerge;

/// <summary>
/// The cloud that holds the next fruit. Dots show where the fruit would land. Stars show the length of the current streak.
/// </summary>
public sealed class Cloud : Drawable
{
    const float DotGap = 0.45f;
    const float StarGap = 0.5f;

    /// <summary>The higher this value, the faster the cloud returns for the next fruit.</summary>
    const float FollowSpeed = 8;

    static readonly Art Look = Art.Svg(200, 110, """
        <g fill="#FFF"><rect y="50" width="200" height="60" rx="30"/><circle cx="74" cy="50" r="42"/><circle cx="128" cy="56" r="34"/></g>
        """);

    static readonly Art Star = Art.Emoji("star");

    public required HdGameManager Game { get; init; }

    protected override void OnLateUpdate()
    {
        if (Game.GetCurrentFruit() is { } fruit)
        {
            var radius = FruitKind.Of(fruit.fruitType).Radius;
            Node.Position2D = fruit.Node.Position2D + new Vector2(0, radius);
        }
        else
        {
            var positionForNextFruit = Game.spawnPoint.Position2D + Vector2.UnitY;
            var coveredFraction = Smoothing.Fraction(FollowSpeed, Time.Delta);
            Node.Position2D = Vector2.Lerp(Node.Position2D, positionForNextFruit, coveredFraction);
        }
    }

    protected override void Draw(Painter painter)
    {
        if (Game.GetCurrentFruit() is { } fruit) DrawDotsBelow(fruit, painter);
        painter.Draw(Look, Rect.Around(new(0, 0.32f), new(1.7f, 0.93f)));
        for (var i = 0; i < Game.Streak; i++)
        {
            var starsFromMiddle = i - (Game.Streak - 1) / 2f;
            painter.Draw(Star, Rect.Around(new(starsFromMiddle * StarGap, 0.25f), new(StarGap)));
        }
    }

    /// <summary>Draws dots from the held fruit down to the object on which it would land.</summary>
    void DrawDotsBelow(HdFruit fruit, Painter painter)
    {
        // The ray doesn't report the held fruit, because it starts inside this fruit.
        if (World.Physics2D.Raycast(fruit.Node.Position2D, -Vector2.UnitY) is not { } ground) return;
        var fruitBottom = fruit.Node.Position2D.Y - FruitKind.Of(fruit.fruitType).Radius;
        for (var y = fruitBottom - DotGap; y > ground.Point.Y; y -= DotGap)
        {
            painter.Circle(new(0, y - Node.Position2D.Y), 0.14f, Theme.Blue.WithAlpha(0.45f));
        }
    }
}
