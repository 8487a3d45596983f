namespace Whale.Runners.SpeedTunnel;

/// <summary>Shows where to touch the screen to steer the whale.</summary>
sealed class TouchGuide : Demo
{
    const float WhaleSize = 120;

    /// <summary>Sizes of the tunnel's far and near end, as fractions of the picture.</summary>
    const float Far = 0.25f, Near = 0.95f;

    /// <summary>Progress of the demo at which the block and the star reach the whale, from 0 to 1.</summary>
    const float Passing = 0.85f;

    static readonly Vector2 BlockSize = new(230, 142);
    static readonly Art Whale = Art.Emoji("spouting-whale");

    protected override float PressSeconds => 0.7f;

    protected override void Draw(Painter painter)
    {
        var third = Area.Size.X / 3;
        var touched = Repetition % 3 - 1;
        painter.RoundedRect(Area, 40, Props.Far);
        if (IsTapping) painter.RoundedRect(Rect.Around(new(touched * third, 0), new(third - 20, Area.Size.Y - 20)), 30, Theme.Green);
        foreach (var corner in new Vector2[] { new(-1, -1), new(-1, 1), new(1, 1), new(1, -1) })
            painter.Line([new(new(Area.Size / 2 * corner * Far, 0), 4, Props.Mint), new(new(Area.Size / 2 * corner * Near, 0), 14, Props.Mint)]);
        painter.Draw(Icons.Left, Rect.Around(new(-third, 0), new(80)), color: Theme.White);
        painter.Draw(Icons.Right, Rect.Around(new(third, 0), new(80)), color: Theme.White);

        var low = new Vector2(0, Area.Min.Y + WhaleSize / 2 + 8);
        var goal = touched == 0 ? -low : low + new Vector2(touched * third, 0);
        var near = float.Lerp(Far, 1, LoopProgress / Passing);
        if (LoopProgress < Passing)
        {
            var block = Rect.Around(low * 0.2f, BlockSize * near);
            painter.RoundedRect(block, 24 * near, Props.Mint);
            painter.Draw(Props.Face, block.Grown(-16 * near));
            painter.Draw(Props.Star, Rect.Around(goal * near, new(100 * near)));
        }
        var progress = touched == 0 ? Ease.Smooth(MathF.Min(1, PressProgress * 2)) : PressProgress;
        painter.SetOrigin(Vector2.Lerp(low, goal, progress), touched == 0 ? 180 * progress : 0);
        painter.Draw(Whale, Rect.Around(default, new(WhaleSize)));
        painter.SetOrigin(default);
        DrawHand(painter, new(touched * third + 70, 60));
    }
}
