namespace Whale.Kit;

/// <summary>The raised, rounded body of a button. While the button is pressed, its body and its content sink.</summary>
public sealed class ButtonLook : Drawable
{
    /// <summary>The higher this number, the faster the button sinks and rises.</summary>
    const float Quickness = 35;

    Control? control;
    bool isHovered;

    /// <summary>Distance by which the pressed button has sunk, in screen points.</summary>
    float depth;

    /// <summary>Position of the content while the button isn't pressed.</summary>
    Vector2 contentPosition;

    /// <summary>Position that the last frame gave to the content. Afterwards, only the layout moves the content.</summary>
    Vector2 sunkenPosition;

    public Color Color { get; set; } = Theme.Coral;

    /// <summary>Corner radius. A radius above half of the button's height, such as the default one, makes its ends round.</summary>
    public float Radius { get; set; } = Theme.ControlHeight;

    /// <summary>Whether the button is highlighted as the selected option.</summary>
    public bool IsChosen { get; set; }

    public required Node Content { get; init; }

    protected override void OnCreate()
    {
        control = Node.Get<Control>();
        if (control) control.Pressed.Add(() => Sound.PlayInterface(Sounds.Click));
    }

    protected override void OnPointerEnter() => isHovered = true;
    protected override void OnPointerLeave() => isHovered = false;
    protected override void OnDisable() => isHovered = false;

    protected override void OnUpdate()
    {
        var goalDepth = control && control.IsHeld ? Theme.ButtonDepth : 0;
        depth += (goalDepth - depth) * Smoothing.Fraction(Quickness, Time.RealDelta);
        var hasLayoutMovedContent = Content.LocalPosition2D != sunkenPosition;
        if (hasLayoutMovedContent) contentPosition = Content.LocalPosition2D;
        sunkenPosition = contentPosition - new Vector2(0, depth);
        Content.LocalPosition2D = sunkenPosition;
    }

    protected override void Draw(Painter painter)
    {
        var face = Area.Moved(new Vector2(0, -depth));
        var body = Area.Moved(new Vector2(0, -Theme.ButtonDepth));
        var color = CurrentColor();

        painter.Shadow(body.Moved(new Vector2(0, -8)), Radius, 16, Theme.Ink.WithAlpha(0.2f));
        if (IsChosen) painter.RoundedRect(new Rect(body.Min, face.Max).Grown(10), Radius + 10, Theme.Yellow);
        painter.RoundedRect(body, Radius, Theme.DarkerShade(color));
        painter.RoundedRect(face, Radius, color);
        if (Theme.IsDark(color)) painter.RoundedOutline(face, Radius, 5, isHovered ? Theme.Grey : Theme.DarkRim);
        else if (Theme.IsLight(color)) painter.RoundedOutline(face, Radius, 5, Theme.PaleEdge); // Makes the button visible on a white card.
        else DrawShine(painter, face, Radius);
    }

    /// <summary>Draws a highlight on the upper part of a raised element.</summary>
    internal static void DrawShine(Painter painter, Rect element, float radius)
    {
        var inset = MathF.Min(radius, element.Size.Y / 2) * 0.6f;
        var shineTop = element.Max.Y - element.Size.Y * 0.08f;
        var shineHeight = MathF.Min(element.Size.Y * 0.15f, 28);
        var shine = new Rect(new(element.Min.X + inset, shineTop - shineHeight), new(element.Max.X - inset, shineTop));
        painter.RoundedRect(shine, radius, Theme.White.WithAlpha(0.3f));
    }

    /// <summary>
    /// Returns the button's current colour. Dark buttons don't get lighter under the pointer, because exercises with red and blue glasses
    /// need a dark screen.
    /// </summary>
    Color CurrentColor()
    {
        var isDisabled = control && !control.IsUsable;
        if (isDisabled) return Color.Lerp(Color, Theme.Mist, 0.65f);
        var isLighter = isHovered && !Theme.IsDark(Color);
        return isLighter ? Color.Lerp(Color, Theme.White, 0.12f) : Color;
    }
}
