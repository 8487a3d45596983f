namespace Whale.TapGames.TowerStacking;

/// <summary>Each tap of the hand drops a piece: a pillar, another one beside it, and the floor on both.</summary>
sealed class TowerExample : Example
{
    const float Drop = 0.5f;

    /// <summary>Where they come to lie.</summary>
    static readonly (Art Look, Vector2 Place, Vector2 Size)[] Pieces =
    [
        (Props.Pillars[0], new(-95, -57), new(78, 162)), (Props.Pillars[0], new(95, -57), new(78, 162)), (Props.Platforms[0], new(0, 48), new(336, 48)),
    ];

    protected override void Draw(Painter painter)
    {
        painter.Plate(Area, Theme.Radius, Color.Hex("#BDEBFF"));
        painter.Draw(Props.Ground, Rect.Around(new(0, -175), new(520, 75)));
        var current = Round % Pieces.Length;
        foreach (var (look, place, size) in Pieces.Take(current)) painter.Draw(look, Rect.Around(place, size));
        var piece = Pieces[current];
        var slide = 130 * MathF.Cos(MathF.Min(Moment, Drop) / Drop * MathF.PI * 1.5f);
        var fall = Ease.In(Math.Clamp((Moment - Drop) / 0.15f, 0, 1));
        painter.Draw(piece.Look, Rect.Around(new(piece.Place.X + slide, float.Lerp(210 - piece.Size.Y / 2, piece.Place.Y, fall)), piece.Size));
        DrawHand(painter, new(290, -40));
    }
}
