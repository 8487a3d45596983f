using Whale.Vision.RedBlue;

namespace Whale.Vision.PicturePairs;

/// <summary>Demonstrates the exercise: a hand holds down a button, and two pictures move together.</summary>
sealed class JoiningDemo(EyePair pictures) : Demo
{
    const float Farthest = 220;

    /// <summary>Time that the pictures take to move apart, as a fraction of the demo's duration.</summary>
    const float Parting = 0.1f;

    protected override float PressSeconds => 0.7f;

    protected override void OnUpdate()
    {
        base.OnUpdate();
        pictures.Offset = -Farthest * Ease.Smooth(MathF.Min(1, LoopProgress / Parting)) * (1 - PressProgress);
    }

    protected override void Draw(Painter painter)
    {
        var button = Rect.Around(new(0, Area.Min.Y + 70), new(200, 100));
        painter.RoundedRect(button.Grown(5), 55, Theme.White);
        painter.RoundedRect(button, 50, IsTapping ? Theme.Blue : Theme.Night);
        painter.Draw(PicturePairsScene.Together, button.Grown(-10));
        if (PressProgress == 1) DrawTick(painter, new(130, 60));
        DrawHand(painter, button.Center);
    }
}
