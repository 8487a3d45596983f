namespace Whale.MatchPuzzles.FruitMerge;

/// <summary>The guide hand taps a fruit. Another fruit of the same kind falls onto it, and the two merge into a larger one.</summary>
sealed class DropDemo : Demo
{
    /// <summary>Size of a world unit in the demo.</summary>
    const float PointsPerUnit = 100;

    const float FloorY = -165;

    /// <summary>Vertical position from which the fruit falls.</summary>
    const float StartY = 140;

    /// <summary>The fruit starts to fall after this fraction of the demo.</summary>
    const float FallStart = 0.72f;

    /// <summary>The falling fruit lands on another fruit after this fraction of the demo.</summary>
    const float FallEnd = 0.84f;

    /// <summary>Horizontal positions of the lying fruits. Each is of a different kind, beginning with the smallest.</summary>
    static readonly float[] LyingFruitsX = [-230, -40, 170];

    protected override void Draw(Painter painter)
    {
        painter.RoundedRect(Area, Theme.Radius, Color.Hex("#BFE9FF"));
        // Each repetition shows the next kind of fruit.
        var kind = Repetition % LyingFruitsX.Length;
        var hasMerged = LoopProgress >= FallEnd;
        for (var i = 0; i < LyingFruitsX.Length; i++)
        {
            var isMerged = hasMerged && i == kind;
            if (!isMerged) DrawFruit(painter, i, LyingPosition(i, LyingFruitsX[i]));
        }

        var target = LyingPosition(kind, LyingFruitsX[kind]);
        if (hasMerged) DrawMergedFruit(painter, kind + 1, target.X);
        else DrawFallingFruit(painter, kind, target);
        DrawHand(painter, target);
    }

    /// <summary>Draws the fruit that moves above the other one of its kind, and then falls.</summary>
    void DrawFallingFruit(Painter painter, int kind, Vector2 target)
    {
        var x = target.X * Ease.Smooth(Progress(PressStart, FallStart));
        var fallProgress = Progress(FallStart, FallEnd);
        var landingY = target.Y + 60; // on top of the lying fruit
        var y = float.Lerp(StartY, landingY, fallProgress * fallProgress);
        DrawFruit(painter, kind, new(x, y));
    }

    /// <summary>Draws the merged fruit, which is too large at first and then shrinks to its usual size.</summary>
    void DrawMergedFruit(Painter painter, int kind, float x)
    {
        var scale = 1.3f - MathF.Min((LoopProgress - FallEnd) * 3, 0.3f);
        DrawFruit(painter, kind, LyingPosition(kind, x), scale);
    }

    static Vector2 LyingPosition(int kind, float x) => new(x, FloorY + FruitKind.All[kind].Radius * PointsPerUnit);

    static void DrawFruit(Painter painter, int kind, Vector2 position, float scale = 1)
    {
        var diameter = FruitKind.All[kind].Radius * 2 * PointsPerUnit;
        var pictureSize = FruitPictures.SizeFor(diameter) * scale;
        painter.Draw(FruitKind.All[kind].Picture, Rect.Around(position, new(pictureSize)));
    }
}
