namespace Whale.PlacementPuzzles.CarPark;

/// <summary>The castle that the monsters attack. The parked cars protect it as cannons.</summary>
public sealed class Castle : Component
{
    /// <summary>The health bar and its number turn red at this health.</summary>
    const int LowHealth = 30;

    public int m_MaxHealth = 100;

    public Bar healthBar;
    public Label healthText;
    public GameControl game;

    int health;

    /// <summary>Horizontal position of the gate, where the monsters reach the castle.</summary>
    public float GateX => Node.Position2D.X + 1.1f;

    public int Health
    {
        get => health;
        private set
        {
            health = Math.Max(0, value);
            healthBar.Fraction = (float)health / m_MaxHealth;
            healthText.Text = $"{health}";
            var isLow = health <= LowHealth;
            healthBar.Color = isLow ? Theme.Red : Theme.Blue;
            healthText.Tint = isLow ? Theme.DarkerShade(Theme.Red) : Theme.Ink;
        }
    }

    public void Reset()
    {
        Health = m_MaxHealth;
        Node.StopTweens();
        Node.UniformScale = 1;
        Node.LocalAngle = 0;
    }

    public void TakeDamage(int damage)
    {
        Health -= damage;
        Sound.Play(Sounds.StoneFall);
        ShakeScreen(14);
        if (health > 0)
        {
            Node.PunchScale(0.9f);
            return;
        }
        Burst.ShowAt(World.SceneRoot, Node.Position, BurstLook.Puff, width: 9);
        Node.ScaleTo(0, 0.5f).Ease(Ease.InBack);
        game.HandleLose();
    }
}
