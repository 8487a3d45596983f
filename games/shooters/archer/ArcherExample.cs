namespace Whale.Shooters.Archer;

/// <summary>The hand taps a balloon, the fox flies there and shoots it.</summary>
sealed class ArcherExample : Example
{
    const float Shot = 0.72f;
    const float Hit = 0.82f;

    protected override void Draw(Painter painter)
    {
        var side = Round % 2 == 0 ? 1 : -1;
        var target = new Vector2(290, side * 90 + 10);
        var way = Ease.Smooth(Math.Clamp((Moment - 0.47f) / 0.2f, 0, 1));
        var fox = new Vector2(-290, float.Lerp(-side, side, way) * 90);
        painter.Plate(Area, Theme.Radius, Color.Hex("#BFE9FF"));
        painter.Draw(Props.Cloud, Rect.Around(fox - new Vector2(0, 56), new(160, 74)));
        painter.Draw(Art.Icon("fox"), Rect.Around(fox, new(110)));
        painter.Draw(Props.Bow, Rect.Around(fox + new Vector2(80, 0), new(56, 112)));
        if (Moment is > Shot and < Hit) painter.Draw(Props.PlayerArrow, Rect.Around(Vector2.Lerp(fox + new Vector2(90, 0), target, (Moment - Shot) / (Hit - Shot)), new(130, 40)));
        if (Moment < Hit) painter.Draw(Props.Balloons[Round % Props.Balloons.Length], Rect.Around(target, new(100, 140)));
        else painter.Draw(Art.Icon("collision"), Rect.Around(target, new(130)));
        DrawHand(painter, target);
    }
}
