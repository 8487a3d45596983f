namespace Whale.Dichoptic.FlagSearch;

/// <summary>The hand taps each flag that is like the one on the left.</summary>
sealed class FlagDemo : Demo
{
    const int Columns = 4;

    static readonly int[] Wanted = [2, 4, 11];
    static readonly Art Target = Art.Flag("jp"), Common = Art.Flag("ca");

    /// <summary>The demo doesn't appear during a round, because a child who isn't tapping is probably looking for flags.</summary>
    public override bool AppearsWhenIdle => false;

    protected override void Draw(Painter painter)
    {
        painter.RoundedRect(Area, Theme.Radius, Color.Hex("#4BA3E3"));
        DrawFlag(painter, Target, new(-340, 0), 200);
        var next = Repetition % Wanted.Length;
        for (var i = 0; i < Columns * 3; i++)
        {
            var found = Array.IndexOf(Wanted, i);
            if (found < 0 || found > next || found == next && PressProgress < 0.5f) DrawFlag(painter, found < 0 ? Common : Target, PositionOf(i), 120);
        }
        DrawHand(painter, PositionOf(Wanted[next]));
    }

    static Vector2 PositionOf(int i) => new(-95 + i % Columns * 155, 122 - i / Columns * 122);

    static void DrawFlag(Painter painter, Art flag, Vector2 position, float width) =>
        FlagPicture.Draw(painter, flag, Rect.Around(position, new(width, width * 0.75f)));
}
