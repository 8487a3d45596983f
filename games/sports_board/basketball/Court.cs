namespace Whale.SportsBoard.Basketball;

/// <summary>A wooden floor in perspective.</summary>
sealed class Court : Drawable
{
    /// <summary>Strength of the perspective. The higher this value, the more the floorboards widen towards the player.</summary>
    const float Widening = 0.125f;

    /// <summary>Height of the bright strip at the far end of the floor.</summary>
    const float EdgeHeight = 0.12f;

    static readonly Color WoodColor = Color.Hex("#F2A65A");
    static readonly Color JointColor = Color.Hex("#DB8C42");
    static readonly Color EdgeColor = Color.Hex("#FFD7A0");

    protected override void Draw(Painter painter)
    {
        var farY = Area.Max.Y - EdgeHeight;
        painter.Fill(Area, WoodColor);
        painter.Fill(new Rect(new(Area.Min.X, farY), Area.Max), EdgeColor);

        var scaleAtBottom = 1 + Area.Size.Y * Widening;
        for (var x = Area.Min.X; x < Area.Max.X; x += 1.5f)
            painter.Line(new(x, farY), new(x * scaleAtBottom, Area.Min.Y), 0.05f, JointColor);
    }
}
