namespace Whale.Shooters.CannonMonsters;

/// <summary>
/// The guide hand taps the button when the cannon points at the monster. The cannon shoots a sweet, and the monster eats it.
/// </summary>
sealed class FeedingDemo : Demo
{
    const float Shot = 0.5f;
    const float Hit = 0.68f;
    const float Side = 45;
    const float Distance = 280;

    static readonly Vector2 Axle = new(0, -130);
    static readonly Vector2 Button = new(330, -95);

    protected override void Draw(Painter painter)
    {
        var side = Repetition % 2 == 0 ? Side : -Side;
        var direction = Angles.Direction(90 + side);
        var (hungry, happy) = Props.Monsters[Repetition % Props.Monsters.Length];
        painter.RoundedRect(Area, Theme.Radius, Theme.Night);
        painter.Draw(LoopProgress < Hit ? hungry : happy, Rect.Around(Axle + direction * Distance, new(140)));
        if (LoopProgress is > Shot and < Hit)
            painter.Draw(Art.Emoji("candy"), Rect.Around(Axle + direction * float.Lerp(130, Distance, (LoopProgress - Shot) / (Hit - Shot)), new(70)));

        painter.SetOrigin(Axle, side * MathF.Sin(LoopProgress * MathF.PI));
        painter.Draw(Props.Barrel, Rect.Around(default, new(92, 270)));
        painter.SetOrigin(default);
        painter.Draw(Props.Wheel, Rect.Around(Axle - new Vector2(0, 14), new(110)));

        DrawButton(painter, Button, Art.Emoji("candy"), Theme.Amber, IsTapping);
        DrawHand(painter, Button);
    }
}
