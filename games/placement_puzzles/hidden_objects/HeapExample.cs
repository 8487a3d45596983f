namespace Whale.PlacementPuzzles.HiddenObjects;

/// <summary>The hand taps the thing that is shown above the heap.</summary>
sealed class HeapExample : Example
{
    const int Columns = 9;
    const float Width = 78;

    static readonly int[] Wanted = [13, 21, 6];

    /// <summary>Who does nothing is looking for something else than this.</summary>
    public override bool ComesBack => false;

    protected override void Draw(Painter painter)
    {
        painter.Plate(Area, Theme.Radius, HiddenObjectsScene.Ground);
        painter.Plate(Rect.Around(new(0, 120), new(130, 110)), 40, Theme.White);
        painter.Draw(Kind.All[11].Art, Rect.Around(new(0, 120), new(90)));
        var next = Wanted[Round % Wanted.Length];
        for (var i = 0; i < Columns * 3; i++)
        {
            if (i == next && PressShare > 0.5f) continue;
            painter.MoveTo(PlaceOf(i), i * 77 % 60 - 30);
            painter.Draw(Kind.All[i == next ? 11 : 12 + i * 5 % 21].Art, Rect.Around(default, new(Width)));
        }
        painter.MoveTo(default);
        DrawHand(painter, PlaceOf(next));
    }

    static Vector2 PlaceOf(int i) => new((i % Columns - (Columns - 1) / 2f) * 92, 20 - i / Columns * 82);
}
