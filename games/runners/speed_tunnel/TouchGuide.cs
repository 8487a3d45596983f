namespace Whale.Runners.SpeedTunnel;

/// <summary>Shows where to touch the screen to steer the whale.</summary>
sealed class TouchGuide : Demo
{
    const float WhaleSize = 120;

    /// <summary>Size of the tunnel's far end, as a fraction of the picture.</summary>
    const float FarEndScale = 0.25f;

    /// <summary>Size of the tunnel's near end, as a fraction of the picture.</summary>
    const float NearEndScale = 0.95f;

    /// <summary>Progress of the demo at which the block and the star reach the whale, from 0 to 1.</summary>
    const float ArrivalProgress = 0.85f;

    static readonly Vector2 BlockSize = new(230, 142);
    static readonly Art Whale = Art.Emoji("spouting-whale");

    protected override float PressSeconds => 0.7f;

    protected override void Draw(Painter painter)
    {
        // The hand touches the left third of the screen (-1), then the middle (0), then the right third (1).
        var touchedThird = Repetition % 3 - 1;
        var thirdWidth = Area.Size.X / 3;
        DrawTunnel(painter, touchedThird, thirdWidth);

        // In the middle, a tap flips the whale to the ceiling. On the sides, the whale moves along the floor.
        var flips = touchedThird == 0;
        var start = new Vector2(0, Area.Min.Y + WhaleSize / 2 + 8);
        var oppositePoint = -start; // (0, 0) is the middle of the tunnel
        var goal = flips ? oppositePoint : start + new Vector2(touchedThird * thirdWidth, 0);

        if (LoopProgress < ArrivalProgress)
        {
            // The star flies to the point that the whale has to reach. The block stays near the middle of the tunnel and only grows,
            // because the whale would hide a block that came straight towards it.
            var scale = float.Lerp(FarEndScale, 1, LoopProgress / ArrivalProgress);
            var blockPosition = start * 0.2f;
            var block = Rect.Around(blockPosition, BlockSize * scale);
            painter.RoundedRect(block, 24 * scale, Props.Mint);
            painter.Draw(Props.Face, block.Grown(-16 * scale));
            painter.Draw(Props.Star, Rect.Around(goal * scale, new(100 * scale)));
        }

        var progress = flips ? Ease.Smooth(MathF.Min(1, PressProgress * 2)) : PressProgress;
        painter.SetOrigin(Vector2.Lerp(start, goal, progress), angle: flips ? 180 * progress : 0);
        painter.Draw(Whale, Rect.Around(default, new(WhaleSize)));
        painter.SetOrigin(default);
        // The fingertip is above and beside the middle of the third, so that the hand hides neither the whale nor the arrow.
        DrawHand(painter, new(touchedThird * thirdWidth + 70, 60));
    }

    /// <summary>Draws the tunnel's four edges, an arrow on each side, and the touched third of the screen.</summary>
    void DrawTunnel(Painter painter, int touchedThird, float thirdWidth)
    {
        painter.RoundedRect(Area, 40, Props.FogColor);
        if (IsPressing)
        {
            var touchedArea = Rect.Around(new(touchedThird * thirdWidth, 0), new(thirdWidth - 20, Area.Size.Y - 20));
            painter.RoundedRect(touchedArea, 30, Theme.Green);
        }

        foreach (var corner in new Vector2[] { new(-1, -1), new(-1, 1), new(1, 1), new(1, -1) })
        {
            var farPoint = Area.Size / 2 * corner * FarEndScale;
            var nearPoint = Area.Size / 2 * corner * NearEndScale;
            var farEnd = new LinePoint(new(farPoint, 0), Width: 4, Props.Mint);
            var nearEnd = new LinePoint(new(nearPoint, 0), Width: 14, Props.Mint);
            painter.Line([farEnd, nearEnd]);
        }

        painter.Draw(Icons.Left, Rect.Around(new(-thirdWidth, 0), new(80)), color: Theme.White);
        painter.Draw(Icons.Right, Rect.Around(new(thirdWidth, 0), new(80)), color: Theme.White);
    }
}
