namespace Whale.PlacementPuzzles.HiddenObjects;

/// <summary>The guide hand taps the object that is shown above the pile.</summary>
sealed class HeapDemo : Demo
{
    const int Columns = 9;
    const float Width = 78;

    static readonly int[] Wanted = [13, 21, 6];

    /// <summary>The demo doesn't return during a round, because a child may search for a long time without tapping.</summary>
    public override bool AppearsWhenIdle => false;

    protected override void Draw(Painter painter)
    {
        painter.RoundedRect(Area, Theme.Radius, HiddenObjectsScene.Ground);
        painter.RoundedRect(Rect.Around(new(0, 120), new(130, 110)), 40, Theme.White);
        painter.Draw(ObjectKind.All[11].Art, Rect.Around(new(0, 120), new(90)));
        var next = Wanted[Repetition % Wanted.Length];
        for (var i = 0; i < Columns * 3; i++)
        {
            if (i == next && PressProgress > 0.5f) continue;
            painter.SetOrigin(PositionOf(i), i * 77 % 60 - 30);
            painter.Draw(ObjectKind.All[i == next ? 11 : 12 + i * 5 % 21].Art, Rect.Around(default, new(Width)));
        }
        painter.SetOrigin(default);
        DrawHand(painter, PositionOf(next));
    }

    static Vector2 PositionOf(int i) => new((i % Columns - (Columns - 1) / 2f) * 92, 20 - i / Columns * 82);
}
