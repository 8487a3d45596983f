using Whale.Vision.RedBlue;

namespace Whale.Vision.PicturePairs;

/// <summary>Demonstrates the exercise: while a hand holds down a button, two pictures move towards each other and become one.</summary>
sealed class JoiningDemo(RedBluePair pictures) : Demo
{
    /// <summary>Largest distance of each picture from the middle, in points.</summary>
    const float MaxDistance = 220;

    /// <summary>Time that the pictures take to move apart, as a fraction of the demo's duration.</summary>
    const float SeparationTime = 0.1f;

    protected override float PressSeconds => 2;

    protected override void OnUpdate()
    {
        base.OnUpdate();
        var separationProgress = MathF.Min(1, LoopProgress / SeparationTime);
        // The eyes diverge, so the offset is negative.
        pictures.Offset = -MaxDistance * Ease.Smooth(separationProgress) * (1 - PressProgress);
    }

    protected override void Draw(Painter painter)
    {
        var button = Rect.Around(new(0, Area.Min.Y + 70), new(200, 100));
        painter.RoundedRect(button.Grown(5), radius: 55, Theme.White);
        painter.RoundedRect(button, radius: 50, IsPressing ? Theme.Blue : Theme.Night);
        painter.Draw(PicturePairsScene.JoinIcon, button.Grown(-10));
        if (PressProgress == 1) DrawTick(painter, new(130, 60));
        DrawHand(painter, button.Center);
    }
}
