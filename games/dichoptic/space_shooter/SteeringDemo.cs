namespace Whale.Dichoptic.SpaceShooter;

/// <summary>Shows how to play: the hand holds down an arrow button until the ship is below the enemy, and then the ship shoots.</summary>
sealed class SteeringDemo : Demo
{
    /// <summary>The bullet hits the enemy after this fraction of the demo.</summary>
    const float HitTime = 0.8f;

    static readonly Vector2 RightButton = new(350, -100);
    static readonly Vector2 LeftButton = new(-350, -100);

    protected override void Draw(Painter painter)
    {
        // The enemy is on the right in every other repetition of the demo. The ship starts on the opposite side.
        var isEnemyRight = Repetition % 2 == 0;
        var enemyX = isEnemyRight ? 150 : -150;
        var shipX = float.Lerp(-enemyX, enemyX, Ease.Smooth(PressProgress));

        painter.RoundedRect(Area, Theme.Radius, Theme.Night);
        var enemy = LoopProgress < HitTime ? Props.Octopus : Art.Emoji("collision");
        painter.Draw(enemy, Rect.Around(new(enemyX, 95), new(130)));
        // The ship shoots when it has arrived, which is when the hand lets go.
        var bulletProgress = Progress(PressEnd, HitTime);
        if (bulletProgress is > 0 and < 1)
        {
            var bulletY = float.Lerp(-20, 90, bulletProgress);
            painter.Draw(Props.Bullet, Rect.Around(new(enemyX, bulletY), new(26, 60)));
        }

        DrawButton(painter, LeftButton, Icons.Left, Theme.Blue, isPressed: IsPressing && !isEnemyRight);
        DrawButton(painter, RightButton, Icons.Right, Theme.Blue, isPressed: IsPressing && isEnemyRight);
        // The rocket in the picture flies to the upper right.
        painter.SetOrigin(new(shipX, -100), angle: 45);
        painter.Draw(Art.Emoji("rocket"), Rect.Around(default, new(140)));
        painter.SetOrigin(default);
        DrawHand(painter, isEnemyRight ? RightButton : LeftButton);
    }
}
