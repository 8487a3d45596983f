namespace Whale.Shooters.Archer;

/// <summary>An enemy on a balloon. The balloon bobs up and down during a level.</summary>
public abstract class BwEnemy : Component
{
    /// <summary>Speed of the bobbing, in radians per second.</summary>
    const float moveSpeed = 1;

    // Vertical range in which enemies stay.
    const float minY = -3.8f;
    const float maxY = 3;

    public int scoreValue = 10;

    /// <summary>Largest vertical distance between the balloon and the position at which it appeared.</summary>
    public float moveRange = 0.6f;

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
        moveTimer += Time.Delta * moveSpeed * Levels.Pace;
        var y = initialY + moveRange * MathF.Sin(moveTimer);
        Node.Position2D = Node.Position2D with { Y = Math.Clamp(y, minY, maxY) };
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
