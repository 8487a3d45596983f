namespace Whale.Shooters.BlockShooter;

/// <summary>The hand taps below the block with the smallest number, the whale swims there, and the block is gone.</summary>
sealed class SprayExample : Example
{
    const float Hit = 0.86f;

    protected override void Draw(Painter painter)
    {
        var goal = Round % 2 == 0 ? 0 : 2;
        painter.Plate(Area, Theme.Radius, Theme.Night);
        for (var i = 0; i < 3; i++)
        {
            var place = new Vector2((i - 1) * 230, 95);
            if (i == goal && Moment > Hit) painter.Draw(Art.Icon("collision"), Rect.Around(place, new(150)));
            else painter.Draw(Props.Blocks[i == goal ? 0 : 4 + i], Rect.Around(place, new(200, 150)));
        }
        var way = Ease.Smooth(Math.Clamp((Moment - 0.5f) / 0.2f, 0, 1));
        var whale = new Vector2(float.Lerp(1 - goal, goal - 1, way) * 230, -110);
        if (Moment is > 0.72f and < Hit) painter.Draw(Props.Drop, Rect.Around(whale + new Vector2(0, float.Lerp(80, 140, (Moment - 0.72f) / (Hit - 0.72f))), new(40)));
        painter.Draw(Art.Icon("spouting-whale"), Rect.Around(whale + new Vector2(24, 0), new(150)));
        DrawHand(painter, new((goal - 1) * 230, -70));
    }
}
