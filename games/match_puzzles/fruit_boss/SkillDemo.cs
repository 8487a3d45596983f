namespace Whale.MatchPuzzles.FruitBoss;

/// <summary>The guide hand drags an apple down between two others, and a star flies from them to the boss.</summary>
sealed class SkillDemo : Demo
{
    /// <summary>Distance between the centres of neighbouring fruits.</summary>
    const float Step = 140;

    const int Columns = 3;

    // Times at which the star leaves the apples and hits the boss, as fractions of the demo.
    const float LaunchTime = 0.74f;
    const float HitTime = 0.88f;

    /// <summary>Centre of the upper fruit in the middle, where the drag begins.</summary>
    static readonly Vector2 From = new(-200, Step / 2);

    /// <summary>Centre of the lower fruit in the middle, where the drag ends.</summary>
    static readonly Vector2 To = new(-200, -Step / 2);

    static readonly Vector2 Boss = new(280, 0);

    /// <summary>The fruits of the upper and the lower row before the swap.</summary>
    static readonly FrFruitType[] Fruits =
    [
        FrFruitType.Banana, FrFruitType.Apple, FrFruitType.Grape,
        FrFruitType.Apple, FrFruitType.Orange, FrFruitType.Apple,
    ];

    /// <summary>The demo doesn't appear during a round, because the guide hand on the board already shows what to do.</summary>
    public override bool ReappearsDuringRound => false;

    protected override float PressSeconds => 0.7f;

    protected override void Draw(Painter painter)
    {
        painter.RoundedRect(Area, Theme.Radius, Color.Hex("#FBE9B7"));
        DrawFruits(painter);
        DrawBossAndStar(painter);
        DrawHand(painter, Vector2.Lerp(From, To, PressProgress));
    }

    void DrawFruits(Painter painter)
    {
        for (var i = 0; i < Fruits.Length; i++)
        {
            var hasVanished = Fruits[i] == FrFruitType.Apple && LoopProgress > LaunchTime;
            if (hasVanished) continue;
            var column = i % Columns;
            var row = i / Columns;
            var position = new Vector2(From.X + (column - 1) * Step, From.Y - row * Step);
            // The two fruits in the middle column change places. The rows are at the same distance above and below 0.
            var isSwapped = column == 1;
            var positionInOtherRow = position with { Y = -position.Y };
            if (isSwapped) position = Vector2.Lerp(position, positionInOtherRow, PressProgress);
            painter.Draw(Props.Fruits[(int)Fruits[i]], Rect.Around(position, new(Step * 0.94f)));
        }
    }

    void DrawBossAndStar(Painter painter)
    {
        // Below 0 before the launch, and above 1 after the hit.
        var flightProgress = (LoopProgress - LaunchTime) / (HitTime - LaunchTime);
        if (flightProgress > 1)
        {
            painter.Draw(Art.Emoji("snail"), Rect.Around(Boss + new Vector2(20, 0), new(200)));
            painter.Draw(Art.Emoji("collision"), Rect.Around(Boss - new Vector2(60, 0), new(130)));
            return;
        }

        painter.Draw(Art.Emoji("snail"), Rect.Around(Boss, new(230)));
        if (flightProgress <= 0) return;
        painter.Draw(Art.Emoji("glowing-star"), Rect.Around(Vector2.Lerp(To, Boss, flightProgress), new(120)));
    }
}
