namespace Whale.Dichoptic.FlagSearch;

/// <summary>The hand taps each flag that is like the one on the left.</summary>
sealed class FlagDemo : Demo
{
    const int Columns = 4;
    const int Rows = 3;

    /// <summary>Indices of the wanted flags, in the order in which the hand taps them.</summary>
    static readonly int[] TargetIndices = [2, 4, 11];

    /// <summary>The wanted flag.</summary>
    static readonly Art Target = Art.Flag("jp");

    static readonly Art OtherFlag = Art.Flag("ca");

    /// <summary>The demo doesn't appear during a round, because a child who isn't tapping is probably looking for flags.</summary>
    public override bool ReappearsDuringRound => false;

    protected override void Draw(Painter painter)
    {
        painter.RoundedRect(Area, Theme.Radius, Color.Hex("#4BA3E3"));
        DrawFlag(painter, Target, new(-340, 0), width: 200);

        // The hand taps one flag in each repetition of the demo.
        var tapIndex = Repetition % TargetIndices.Length;
        var hasTapped = PressProgress >= 0.5f;
        var foundCount = hasTapped ? tapIndex + 1 : tapIndex;
        var foundIndices = TargetIndices.AsSpan(0, foundCount);
        for (var i = 0; i < Columns * Rows; i++)
        {
            if (foundIndices.Contains(i)) continue;
            var flag = TargetIndices.Contains(i) ? Target : OtherFlag;
            DrawFlag(painter, flag, PositionOf(i), width: 120);
        }
        DrawHand(painter, PositionOf(TargetIndices[tapIndex]));
    }

    static Vector2 PositionOf(int index)
    {
        var column = index % Columns;
        var row = index / Columns;
        return new(-95 + column * 155, 122 - row * 122);
    }

    static void DrawFlag(Painter painter, Art flag, Vector2 position, float width) =>
        FlagPicture.Draw(painter, flag, Rect.Around(position, new(width, width * 0.75f)));
}
