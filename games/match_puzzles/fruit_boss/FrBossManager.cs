namespace Whale.MatchPuzzles.FruitBoss;

/// <summary>Shows the current boss and its health, and replaces a beaten boss with the next one.</summary>
public sealed class FrBossManager : Component
{
    /// <summary>Seconds for which a boss that has been hit is darker.</summary>
    public float hitEffectDuration = 0.3f;

    /// <summary>Whether a boss shakes when it is hit.</summary>
    public bool enableShakeEffect = true;

    /// <summary>All bosses, in the order in which they come.</summary>
    public BossData[] bossDataList = [];

    public Picture bossImage;
    public Bar healthSlider;
    public Label healthText;

    /// <summary>The last change of the boss's colour after a hit, which may have ended.</summary>
    Tween? darkening;

    /// <summary>The last boss's movement onto its back.</summary>
    Tween? turning;

    public int currentBossIndex { get; private set; }

    /// <summary>Remaining health of the current boss. It is 0 only after the last boss has been beaten.</summary>
    public int currentHealth { get; private set; }

    /// <summary>Whether no boss is left.</summary>
    bool AreAllBeaten => currentHealth == 0;

    public void InitializeFirstBoss() => SetupBoss(0);

    void SetupBoss(int index)
    {
        var boss = bossDataList[index];
        currentBossIndex = index;
        SetHealth(boss.maxHealth);
        Node.UniformScale = 0;
        Node.ScaleTo(1, 0.5f).Ease(Ease.OutBack);

        darkening?.Stop();
        turning?.Stop();
        bossImage.Art = boss.bossSprite;
        bossImage.Tint = Color.White;
        bossImage.Node.LocalAngle = 0; // The last boss of the previous round lies on its back.
    }

    void SetHealth(int health)
    {
        var maxHealth = bossDataList[currentBossIndex].maxHealth;
        currentHealth = health;
        healthSlider.Fraction = (float)health / maxHealth;
        healthText.Text = $"{health}/{maxHealth}";
    }

    public void OnSkillHit(int damage)
    {
        if (AreAllBeaten) return;
        SetHealth(Math.Max(0, currentHealth - damage));
        this.ShowFloatingText($"-{damage}", Theme.Coral);
        if (enableShakeEffect) this.Shake(0.25f);
        Sound.Play(Sounds.Hit);
        DarkenBriefly();
        if (currentHealth == 0) Die();
    }

    void DarkenBriefly()
    {
        darkening?.Stop();
        var seconds = hitEffectDuration / 2;
        darkening = bossImage.ColorTo(Color.Black, seconds)
            .ThenStart(bossImage.ColorTo(Color.White, seconds));
    }

    /// <summary>Replaces the beaten boss with the next one. The last boss stays, and rolls onto its back.</summary>
    void Die()
    {
        this.ShowBurst();
        var isLast = currentBossIndex == bossDataList.Length - 1;
        if (isLast)
        {
            turning = bossImage.TurnTo(180, 0.6f).Ease(Ease.OutBounce);
            Sound.Play(Sounds.Win);
            Celebrate();
            return;
        }

        Sound.Play(Sounds.LevelUp);
        ShowVanishingCopy();
        SetupBoss(currentBossIndex + 1);
    }

    /// <summary>Leaves a copy of the beaten boss that grows and fades out.</summary>
    void ShowVanishingCopy()
    {
        if (bossImage.Art is not { } art) return;
        var copy = WorldPicture(art, bossImage.Size.X).At(Node.Position.X, Node.Position.Y);
        copy.Order = 1;
        copy.ScaleTo(1.3f, 0.5f);
        copy.FadeTo(0, 0.5f).Then(copy.Node.Destroy);
    }
}
