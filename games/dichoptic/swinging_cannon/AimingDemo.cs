namespace Whale.Dichoptic.SwingingCannon;

/// <summary>A cannon swings back and forth. When it points at a monster, a hand taps a button, and the cannon hits the monster.</summary>
sealed class AimingDemo : Demo
{
    // Moments in the demo, as fractions of its duration.
    const float ShotTime = 0.5f;
    const float HitTime = 0.68f;

    /// <summary>Angle between the vertical and the direction of the monster, in degrees.</summary>
    const float MonsterAngle = 50;

    /// <summary>Distance between the cannon's axle and the monster.</summary>
    const float Distance = 270;

    static readonly Vector2 AxlePosition = new(0, -120);
    static readonly Vector2 ButtonPosition = new(330, -95);

    /// <summary>The demo doesn't appear during a round, because it would cover monsters.</summary>
    public override bool ReappearsDuringRound => false;

    protected override void Draw(Painter painter)
    {
        // The monster is on the left in every other repetition of the demo.
        var monsterAngle = Repetition % 2 == 0 ? MonsterAngle : -MonsterAngle;
        var direction = Angles.Direction(90 + monsterAngle);
        painter.RoundedRect(Area, Theme.Radius, Theme.Night);

        var monster = LoopProgress < HitTime ? Props.Monsters[Repetition % Props.Monsters.Length] : Art.Emoji("collision");
        painter.Draw(monster, Rect.Around(AxlePosition + direction * Distance, new(130)));
        if (LoopProgress is > ShotTime and < HitTime)
        {
            var ballDistance = float.Lerp(110, Distance, Progress(ShotTime, HitTime));
            painter.Draw(Props.Ball, Rect.Around(AxlePosition + direction * ballDistance, new(40)));
        }

        // The barrel swings to the monster, at which it points in the middle of the demo, and then back.
        var barrelAngle = monsterAngle * MathF.Sin(LoopProgress * MathF.PI);
        painter.SetOrigin(AxlePosition, barrelAngle);
        painter.Draw(Props.Barrel, Rect.Around(default, new(78, 255)));
        painter.SetOrigin(default);
        painter.Draw(Props.Wheel, Rect.Around(AxlePosition - new Vector2(0, 8), new(105)));

        DrawButton(painter, ButtonPosition, Art.Emoji("bullseye"), Theme.Amber, IsPressing);
        DrawHand(painter, ButtonPosition);
    }
}
