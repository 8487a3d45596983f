namespace Whale.Shooters.Archer;

/// <summary>An enemy on a balloon. The balloon bobs up and down during a level.</summary>
public abstract class BwEnemy : Component
{
    const float moveSpeed = 1;
    const float minY = -3.8f, maxY = 3;

    public int scoreValue = 10;
    public float moveRange = 0.6f;

    float initialHeight, moveTimer;

    protected BwGameManager Game { get; private set; } = null!;
    protected BwLevelManager Levels { get; private set; } = null!;

    protected override void OnStart()
    {
        (Game, Levels) = (Node.GetInParents<BwGameManager>()!, Node.GetInParents<BwLevelManager>()!);
        (initialHeight, moveTimer) = (Node.Position2D.Y, Random.Range(0, MathF.Tau));
        Node.UniformScale = 0;
        this.ScaleTo(1, 0.4f).Ease(Ease.OutBack);
    }

    protected override void OnUpdate()
    {
        if (!Game.IsLevelOn) return;
        moveTimer += Time.Delta * moveSpeed * Levels.Pace;
        var height = initialHeight + moveRange * MathF.Sin(moveTimer);
        Node.Position2D = Node.Position2D with { Y = Math.Clamp(height, minY, maxY) };
        HandleSpecialBehavior();
    }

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
