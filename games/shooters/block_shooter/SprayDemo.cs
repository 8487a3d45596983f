namespace Whale.Shooters.BlockShooter;

/// <summary>
/// The guide hand taps below the block with the smallest number. The whale swims there and destroys the block. In every third repetition
/// the whale stays where it is, and a block hits it.
/// </summary>
sealed class SprayDemo : Demo
{
    const float Hit = 0.86f, Bump = 0.5f;

    /// <summary>Initial vertical position of the block that is above the whale.</summary>
    const float Start = 125;

    /// <summary>The block above the whale starts this much lower than the other blocks.</summary>
    const float Lead = 85;

    /// <summary>Distance that all blocks sink during the demo.</summary>
    const float Fall = 215;

    static readonly Vector2 BlockSize = new(170, 128);

    protected override void Draw(Painter painter)
    {
        painter.RoundedRect(Area, Theme.Radius, Theme.Night);
        if (Repetition % 3 == 2) DrawBump(painter);
        else DrawShot(painter, goal: Repetition % 3 == 0 ? 0 : 2);
    }

    void DrawShot(Painter painter, int goal)
    {
        for (var i = 0; i < 3; i++)
        {
            var position = new Vector2((i - 1) * 230, Start + (i == 2 - goal ? 0 : Lead) - Fall * LoopProgress);
            if (i == goal && LoopProgress > Hit) painter.Draw(Art.Emoji("collision"), Rect.Around(position, new(150)));
            else painter.Draw(Props.Blocks[i == goal ? 0 : 4 + i], Rect.Around(position, BlockSize));
        }
        var progress = Ease.Smooth(Math.Clamp((LoopProgress - 0.5f) / 0.2f, 0, 1));
        var whale = new Vector2(float.Lerp(1 - goal, goal - 1, progress) * 230, -135);
        if (LoopProgress is > 0.72f and < Hit) painter.Draw(Props.Drop, Rect.Around(whale + new Vector2(0, float.Lerp(70, 110, (LoopProgress - 0.72f) / (Hit - 0.72f))), new(40)));
        DrawWhale(painter, whale);
        DrawHand(painter, new((goal - 1) * 230, -100));
    }

    void DrawBump(Painter painter)
    {
        var whale = new Vector2(230, -135);
        var fall = 155 * MathF.Min(1, LoopProgress / Bump);
        DrawWhale(painter, whale);
        for (var i = 0; i < 3; i++) painter.Draw(Props.Blocks[4 + i], Rect.Around(new((i - 1) * 230, Start + (i == 2 ? 0 : Lead) - fall), BlockSize));
        if (LoopProgress > Bump) DrawCross(painter, whale + new Vector2(100, 60));
    }

    static void DrawWhale(Painter painter, Vector2 at) => painter.Draw(Art.Emoji("spouting-whale"), Rect.Around(at + new Vector2(20, 0), new(125)));
}
