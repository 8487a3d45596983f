namespace Whale.Dichoptic.SwingingCannon;

/// <summary>A cannon swings back and forth. When it points at a monster, a hand taps a button, and the cannon hits the monster.</summary>
sealed class AimingDemo : Demo
{
    const float Shot = 0.5f;
    const float Hit = 0.68f;
    const float Side = 50;
    const float Distance = 270;

    static readonly Vector2 Axle = new(0, -120);
    static readonly Vector2 Button = new(330, -95);

    /// <summary>The demo doesn't appear during a round, because it would cover monsters.</summary>
    public override bool AppearsWhenIdle => false;

    protected override void Draw(Painter painter)
    {
        var side = Repetition % 2 == 0 ? Side : -Side;
        var direction = Angles.Direction(90 + side);
        painter.RoundedRect(Area, Theme.Radius, Theme.Night);

        var monster = Rect.Around(Axle + direction * Distance, new(130));
        painter.Draw(LoopProgress < Hit ? Props.Monsters[Repetition % Props.Monsters.Length] : Art.Emoji("collision"), monster);
        if (LoopProgress is > Shot and < Hit)
            painter.Draw(Props.Ball, Rect.Around(Axle + direction * float.Lerp(110, Distance, (LoopProgress - Shot) / (Hit - Shot)), new(40)));

        painter.SetOrigin(Axle, side * MathF.Sin(LoopProgress * MathF.PI));
        painter.Draw(Props.Barrel, Rect.Around(default, new(78, 255)));
        painter.SetOrigin(default);
        painter.Draw(Props.Wheel, Rect.Around(Axle - new Vector2(0, 8), new(105)));

        DrawButton(painter, Button, Art.Emoji("bullseye"), Theme.Amber, IsTapping);
        DrawHand(painter, Button);
    }
}
