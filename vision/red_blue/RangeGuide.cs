namespace Whale.Vision.RedBlue;

/// <summary>
/// What the child needs to find out how far two pictures may part and still look like one. The example shows when to press: as
/// soon as there are two of them.
/// </summary>
sealed class RangeGuide : Example
{
    /// <summary>Points a second of each picture. A child presses late, which must add little to what is measured.</summary>
    public const float Speed = 40;

    const float Farthest = 500;
    const float ButtonHeight = -402;

    public required Picture Red { get; init; }
    public required Picture Blue { get; init; }

    /// <summary>
    /// Whether a picture is at the edge of the screen. Who still sees one of them then looks with one eye alone, and nothing was measured.
    /// </summary>
    public static bool IsAtEdge(Picture half) => MathF.Abs(half.Node.LocalPosition.X) + half.Size.X / 2 >= Screen.Size.X / 2;

    public static Button StartButton() => HoldButton(Signs.Play, Theme.Teal).At(0, ButtonHeight);

    /// <summary>Has a key too, so that nobody has to look away from the pictures.</summary>
    public static Button ConfirmButton() => HoldButton(Signs.Check, Theme.Night).At(0, ButtonHeight).WithKey(Key.Space);

    /// <summary>Covers the pictures while they rest, and leaves room for the buttons below it.</summary>
    public static Node Card(Art picture, Label modeText)
    {
        var pictures = Layer();
        var (red, blue) = Pair.ToPart(picture, 480, pictures);
        return Panel("", modeText, Preview.Of(pictures, new RangeGuide { Red = red, Blue = blue }), Text("看见两个，马上按 ✓"), Note(Pair.Reminder)).At(0, 134);
    }

    protected override void OnUpdate()
    {
        base.OnUpdate();
        Pair.Part(Red, Blue, Moment < 0.65f ? Farthest * Ease.In(Moment / 0.65f) : 0);
    }

    protected override void Draw(Painter painter)
    {
        var button = Rect.Around(new(Area.Middle.X, Area.Min.Y + 46), new(72));
        painter.Plate(button.Grown(4), 40, Theme.White);
        painter.Plate(button, 36, IsTapping ? Theme.Yellow : Theme.Night);
        painter.Draw(Signs.Check, button.Grown(-12));
        DrawHand(painter, button.Middle);
    }
}
