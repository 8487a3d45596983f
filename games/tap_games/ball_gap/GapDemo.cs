namespace Whale.TapGames.BallGap;

/// <summary>The guide hand taps when there is a gap between the caterpillars, and the ball flies into the goal.</summary>
sealed class GapDemo : Demo
{
    /// <summary>The ball is shot after this fraction of the demo.</summary>
    const float ShotProgress = 0.5f;

    /// <summary>The ball is in the goal after this fraction of the demo.</summary>
    const float GoalProgress = 0.72f;

    static readonly Vector2 ButtonPosition = new(370, -20);

    protected override void Draw(Painter painter)
    {
        painter.RoundedRect(Area, Theme.Radius, Color.Hex("#BDE9B0"));
        painter.Draw(Art.Emoji("goal-net"), Rect.Around(new(-370, 10), new(230)));

        // The caterpillars are farthest apart some time after the shot, because a child who copies the hand shoots later.
        const float widestGapProgress = ShotProgress + 0.2f;
        var gapPhase = (LoopProgress - widestGapProgress) * MathF.Tau;
        var distanceFromMiddle = 150 + 140 * MathF.Cos(gapPhase);
        DrawCaterpillar(painter, new(-110, distanceFromMiddle), isTop: true);
        DrawCaterpillar(painter, new(30, -distanceFromMiddle), isTop: false);

        var ballX = float.Lerp(190, -370, Progress(ShotProgress, GoalProgress));
        painter.Draw(Art.Emoji("soccer-ball"), Rect.Around(new(ballX, 0), new(90)));
        DrawButton(painter, ButtonPosition, Art.Emoji("soccer-ball"), Theme.Coral, IsPressing);
        DrawHand(painter, ButtonPosition - new Vector2(0, DistanceOfWaitingHand()));
    }

    /// <summary>Returns how far below the button the hand waits, because the caterpillars block the way until the press.</summary>
    float DistanceOfWaitingHand()
    {
        const float waitingDistance = 100;
        const float approachDuration = 0.05f; // as a fraction of the demo
        var approach = Progress(PressStart - approachDuration, PressStart);
        return waitingDistance * (1 - approach);
    }

    static void DrawCaterpillar(Painter painter, Vector2 position, bool isTop)
    {
        const float faceY = 112;
        const float bodyTopAboveFace = 41; // The face covers the first ring of the body.
        const float bodyTopY = faceY + bodyTopAboveFace;
        var size = Props.CaterpillarSize * 0.42f;
        var bodyCenter = new Vector2(0, bodyTopY - size.Y / 2);
        painter.SetOrigin(position, isTop ? 180 : 0);
        painter.Draw(isTop ? Props.Purple : Props.Green, Rect.Around(bodyCenter, size));
        painter.SetOrigin(default);
        var facePosition = position + new Vector2(0, isTop ? -faceY : faceY);
        painter.Draw(Props.Face, Rect.Around(facePosition, new(68)));
    }
}
