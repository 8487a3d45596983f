namespace Whale.Shooters.Archer;

/// <summary>An enemy on a balloon. The balloon bobs up and down during a level.</summary>
public abstract class BwEnemy : Component
{
    public int scoreValue = 10;

    /// <summary>Vertical position at which the balloon appeared.</summary>
    float initialY;

    /// <summary>Phase of the bobbing in radians, not a time in seconds.</summary>
    float moveTimer;

    protected BwGameManager Game { get; private set; } = null!;
    protected BwLevelManager Levels { get; private set; } = null!;

    protected override void OnStart()
    {
        Game = Node.GetInParents<BwGameManager>()!;
        Levels = Node.GetInParents<BwLevelManager>()!;
        initialY = Node.Position2D.Y;
        moveTimer = Random.Range(0, MathF.Tau);
        Node.UniformScale = 0;
        this.ScaleTo(1, 0.4f).Ease(Ease.OutBack);
    }

    protected override void OnUpdate()
    {
        if (!Game.IsLevelOn) return;
        moveTimer += Time.Delta * Levels.moveSpeed * Levels.Pace;
        var y = initialY + Levels.moveRange * MathF.Sin(moveTimer);
        Node.Position2D = Node.Position2D with { Y = Math.Clamp(y, Levels.LowestEnemyY, Levels.HighestEnemyY) };
        HandleSpecialBehavior();
    }

    /// <summary>Override to let the enemy do more than bob. Called in every frame of a level.</summary>
    protected virtual void HandleSpecialBehavior() { }

    public virtual void Die()
    {
        Sound.Play(Sounds.Pop);
        Burst.ShowAt(Game.Node, Node.Position, BurstLook.Confetti, width: 5);
        this.ShowFloatingText($"+{scoreValue}");
        Node.Destroy();
        Game.AddScore(scoreValue);
        Levels.OnEnemyDestroyed();
    }
}
