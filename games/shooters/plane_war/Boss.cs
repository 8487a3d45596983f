namespace Whale.Shooters.PlaneWar;

/// <summary>
/// The queen of the beetles. She shoots again and again. <see cref="LevelController"/> moves the other enemies along a path, but she flies
/// back and forth by herself, always at the same height.
/// </summary>
public sealed class Boss : Enemy
{
    /// <summary>Largest horizontal distance between the boss and the middle of the screen.</summary>
    const float MaxX = 5;

    /// <summary>Seconds between two shots.</summary>
    public float shootInterval = 1.5f;

    /// <summary>Units per second.</summary>
    public float moveSpeed = 2;

    /// <summary>1 while the boss flies to the right, -1 while she flies to the left.</summary>
    float moveDirection = 1;

    public Boss()
    {
        health = 20;
        scoreValue = 10;
    }

    protected override void OnStart()
    {
        base.OnStart();
        Node.UniformScale = 0;
        this.ScaleTo(1, 0.6f).Ease(Ease.OutBack);
        Every(shootInterval, Shoot);
    }

    protected override void OnUpdate()
    {
        Node.Position2D += new Vector2(moveDirection * moveSpeed * Time.Delta, 0);
        var x = Node.Position2D.X;
        if (MathF.Abs(x) >= MaxX) moveDirection = -MathF.Sign(x);
        // In her picture, the queen faces left.
        Node.Get<Picture>()!.IsMirrored = moveDirection > 0;
    }
}
