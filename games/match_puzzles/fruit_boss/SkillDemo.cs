namespace Whale.MatchPuzzles.FruitBoss;

/// <summary>The guide hand drags an apple down between two others, and a star flies from them to the boss.</summary>
sealed class SkillDemo : Demo
{
    const float Step = 140;
    const float Launch = 0.74f, Hit = 0.88f;

    static readonly Vector2 From = new(-200, Step / 2), To = new(-200, -Step / 2), Boss = new(280, 0);
    static readonly FrFruitType[] Rows =
        [FrFruitType.Banana, FrFruitType.Apple, FrFruitType.Grape, FrFruitType.Apple, FrFruitType.Orange, FrFruitType.Apple];

    public override bool AppearsWhenIdle => false;

    protected override float PressSeconds => 0.7f;

    protected override void Draw(Painter painter)
    {
        painter.RoundedRect(Area, Theme.Radius, Color.Hex("#FBE9B7"));
        for (var i = 0; i < Rows.Length; i++)
        {
            if (Rows[i] == FrFruitType.Apple && LoopProgress > Launch) continue;
            var position = new Vector2(From.X + (i % 3 - 1) * Step, From.Y - i / 3 * Step);
            if (i % 3 == 1) position = Vector2.Lerp(position, position with { Y = -position.Y }, PressProgress);
            painter.Draw(Props.Fruits[(int)Rows[i]], Rect.Around(position, new(Step * 0.94f)));
        }
        var flight = (LoopProgress - Launch) / (Hit - Launch);
        painter.Draw(Art.Emoji("snail"), Rect.Around(flight > 1 ? Boss + new Vector2(20, 0) : Boss, new(flight > 1 ? 200 : 230)));
        if (flight is > 0 and < 1) painter.Draw(Art.Emoji("glowing-star"), Rect.Around(Vector2.Lerp(To, Boss, flight), new(120)));
        if (flight > 1) painter.Draw(Art.Emoji("collision"), Rect.Around(Boss - new Vector2(60, 0), new(130)));
        DrawHand(painter, Vector2.Lerp(From, To, PressProgress));
    }
}
