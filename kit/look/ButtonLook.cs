namespace Whale.Kit;

/// <summary>The raised, rounded body of a button. While the button is pressed, its body and its content sink.</summary>
public sealed class ButtonLook : Drawable
{
    const float Quickness = 35;

    Control? control;
    bool isHovered;
    float depth;
    Vector2 rest;
    Vector2 shown;

    public Color Color { get; set; } = Theme.Coral;
    public float Radius { get; set; } = Theme.ControlHeight;

    /// <summary>Whether the button is highlighted as the selected option.</summary>
    public bool IsChosen { get; set; }

    public required Node Content { get; init; }

    protected override void OnCreate()
    {
        control = Node.Get<Control>();
        if (control) control.Pressed.Add(() => Sound.Play(Sounds.Click));
    }

    protected override void OnPointerEnter() => isHovered = true;
    protected override void OnPointerLeave() => isHovered = false;
    protected override void OnDisable() => isHovered = false;

    protected override void OnUpdate()
    {
        var goal = control && control.IsPressed ? Theme.ButtonDepth : 0;
        depth += (goal - depth) * MathF.Min(1, Time.RealDelta * Quickness);
        if (Content.LocalPosition2D != shown) rest = Content.LocalPosition2D;
        Content.LocalPosition2D = shown = rest - new Vector2(0, depth);
    }

    protected override void Draw(Painter painter)
    {
        var top = Area.Moved(new Vector2(0, -depth));
        var body = Area.Moved(new Vector2(0, -Theme.ButtonDepth));
        var color = Shade();

        painter.Shadow(body.Moved(new Vector2(0, -8)), Radius, 16, Theme.Ink.WithAlpha(0.2f));
        if (IsChosen) painter.RoundedRect(new Rect(body.Min, top.Max).Grown(10), Radius + 10, Theme.Yellow);
        painter.RoundedRect(body, Radius, Theme.Edge(color));
        painter.RoundedRect(top, Radius, color);
        if (Theme.IsDark(color)) painter.RoundedOutline(top, Radius, 5, isHovered ? Theme.Grey : Theme.DarkRim);
        else if (Theme.IsLight(color)) painter.RoundedOutline(top, Radius, 5, Theme.PaleEdge); // Makes the button visible on a white card.
        else Shine(painter, top, Radius);
    }

    /// <summary>Draws a highlight on the upper part of a raised element.</summary>
    internal static void Shine(Painter painter, Rect top, float radius)
    {
        var inset = MathF.Min(radius, top.Size.Y / 2) * 0.6f;
        var high = top.Max.Y - top.Size.Y * 0.08f;
        var height = MathF.Min(top.Size.Y * 0.15f, 28);
        painter.RoundedRect(new Rect(new(top.Min.X + inset, high - height), new(top.Max.X - inset, high)), radius, Theme.White.WithAlpha(0.3f));
    }

    /// <summary>
    /// Returns the button's current colour. Dark buttons don't get lighter under the pointer, because exercises with red and blue glasses
    /// need a dark screen.
    /// </summary>
    Color Shade()
    {
        if (control && !control.IsUsable) return Color.Lerp(Color, Theme.Mist, 0.65f);
        return isHovered && !Theme.IsDark(Color) ? Color.Lerp(Color, Theme.White, 0.12f) : Color;
    }
}
