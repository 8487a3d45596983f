namespace Whale.Vision.RedBlue;

/// <summary>
/// The demo for a <see cref="RangeTest"/>. It shows when to press: as soon as the child sees two pictures instead of one.
/// </summary>
sealed class RangeGuide(RedBluePair pair) : Demo
{
    /// <summary>Distance that each picture moves from the middle, in points.</summary>
    const float MaxDistance = 280;

    /// <summary>The demo isn't repeated during a round of the game, because it explains only the tests before the game.</summary>
    public override bool ReappearsDuringRound => false;

    /// <summary>Whether to show the first test, in which the eyes converge. In the second test they diverge.</summary>
    public bool IsConverging { get; set; }

    protected override void OnUpdate()
    {
        base.OnUpdate();
        var distance = 0f;
        // The pictures have moved apart when the hand reaches the button, and jump back when the hand leaves.
        if (PressProgress < 1)
        {
            var progress = Math.Clamp((LoopProgress - 0.1f) / 0.3f, 0, 1);
            distance = MaxDistance * Ease.Smooth(progress);
        }
        pair.Offset = IsConverging ? distance : -distance;
    }

    protected override void Draw(Painter painter)
    {
        var button = Rect.Around(Area.Center - new Vector2(0, 160), new(110));
        painter.RoundedRect(button.Grown(5), radius: 60, Theme.White);
        painter.RoundedRect(button, radius: 55, IsPressing ? Theme.Yellow : Theme.Night);
        painter.Draw(Icons.Check, button.Grown(-18), color: IsPressing ? Theme.Ink : Theme.White);
        DrawHand(painter, button.Center);
    }
}
