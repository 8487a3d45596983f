namespace Whale.Shooters.CannonMonsters;

/// <summary>
/// The guide hand taps the button when the cannon points at the monster. The cannon shoots a sweet, and the monster eats it.
/// </summary>
sealed class FeedingDemo : Demo
{
    // The cannon shoots, and the monster eats the sweet, after these fractions of the demo.
    const float ShotProgress = 0.5f;
    const float HitProgress = 0.68f;

    /// <summary>Angle between the vertical and the direction from the cannon to the monster, in degrees.</summary>
    const float MonsterAngle = 45;

    const float MonsterDistance = 280;

    /// <summary>Distance from the axle at which the sweet leaves the cannon.</summary>
    const float MuzzleDistance = 130;

    /// <summary>Position around which the cannon swings.</summary>
    static readonly Vector2 Axle = new(0, -130);

    static readonly Vector2 ButtonPosition = new(330, -95);

    protected override void Draw(Painter painter)
    {
        // The monster is on the left and on the right alternately.
        var monsterAngle = Repetition % 2 == 0 ? MonsterAngle : -MonsterAngle;
        var monsterDirection = Angles.Direction(90 + monsterAngle);
        painter.RoundedRect(Area, Theme.Radius, Theme.Night);

        var (hungry, happy) = Props.Monsters[Repetition % Props.Monsters.Length];
        var monster = LoopProgress < HitProgress ? hungry : happy;
        painter.Draw(monster, Rect.Around(Axle + monsterDirection * MonsterDistance, new(140)));
        if (LoopProgress is > ShotProgress and < HitProgress)
        {
            var sweetDistance = float.Lerp(MuzzleDistance, MonsterDistance, Progress(ShotProgress, HitProgress));
            painter.Draw(Art.Emoji("candy"), Rect.Around(Axle + monsterDirection * sweetDistance, new(70)));
        }

        // The cannon swings to the monster and back. It reaches the monster in the middle of the demo.
        var cannonAngle = monsterAngle * MathF.Sin(LoopProgress * MathF.PI);
        painter.SetOrigin(Axle, cannonAngle);
        painter.Draw(Props.Barrel, Rect.Around(default, new(92, 270)));
        painter.SetOrigin(default);
        painter.Draw(Props.Wheel, Rect.Around(Axle - new Vector2(0, 14), new(110)));

        DrawButton(painter, ButtonPosition, Art.Emoji("candy"), Theme.Amber, IsPressing);
        DrawHand(painter, ButtonPosition);
    }
}
