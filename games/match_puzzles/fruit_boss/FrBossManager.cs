namespace Whale.MatchPuzzles.FruitBoss;

/// <summary>Shows the current boss and its health, and replaces a beaten boss with the next one.</summary>
public sealed class FrBossManager : Component
{
    const float hitEffectDuration = 0.3f;

    public BossData[] bossDataList = [];
    public Picture bossImage;
    public Bar healthSlider;
    public Label healthText;

    Tween? flash;

    public int currentBossIndex { get; private set; }
    public int currentHealth { get; private set; }

    public void InitializeFirstBoss() => SetupBoss(0);

    void SetupBoss(int index)
    {
        currentBossIndex = index;
        ShowHealth(bossDataList[index].maxHealth);
        Node.UniformScale = 0;
        Node.ScaleTo(1, 0.5f).Ease(Ease.OutBack);
        flash?.Stop();
        (bossImage.Art, bossImage.Tint, bossImage.Node.LocalAngle) = (bossDataList[index].bossSprite, Color.White, 0);
    }

    void ShowHealth(int health)
    {
        var full = bossDataList[currentBossIndex].maxHealth;
        currentHealth = health;
        healthSlider.Fraction = (float)health / full;
        healthText.Text = $"{health}/{full}";
    }

    public void OnSkillHit(int damage)
    {
        if (currentHealth == 0) return;
        ShowHealth(Math.Max(0, currentHealth - damage));
        this.ShowFloatingText($"-{damage}", Theme.Coral);
        this.Shake(0.25f);
        Sound.Play(Sounds.Hit);
        Flash();
        if (currentHealth == 0) Die();
    }

    void Flash()
    {
        flash?.Stop();
        flash = bossImage.ColorTo(Color.Black, hitEffectDuration / 2).Then(bossImage.ColorTo(Color.White, hitEffectDuration / 2));
    }

    /// <summary>Replaces the beaten boss with the next one. The last boss stays, and rolls onto its back.</summary>
    void Die()
    {
        this.ShowBurst();
        if (currentBossIndex < bossDataList.Length - 1)
        {
            Sound.Play(Sounds.LevelUp);
            Vanish();
            SetupBoss(currentBossIndex + 1);
            return;
        }
        bossImage.TurnTo(180, 0.6f).Ease(Ease.OutBounce);
    }

    /// <summary>Leaves a copy of the beaten boss that grows and fades out.</summary>
    void Vanish()
    {
        if (bossImage.Art is not { } art) return;
        var beaten = WorldPicture(art, bossImage.Size.X).At(Node.Position.X, Node.Position.Y);
        beaten.Order = 1;
        beaten.ScaleTo(1.3f, 0.5f);
        beaten.FadeTo(0, 0.5f).Then(beaten.Node.Destroy);
    }
}
