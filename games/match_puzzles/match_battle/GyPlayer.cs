namespace Whale.MatchPuzzles.MatchBattle;

/// <summary>The hero, a cat that attacks, heals itself or gets a shield when the child connects icons.</summary>
public sealed class GyPlayer : Component
{
    const int MaxShields = 10, HealAmount = 20, HealPerMatch = 5, ShieldAmount = 2, Shortest = 3;
    const float Height = 3.1f, invulnerabilityDuration = 0.5f;
    const string Awake = "cat-face";

    public Bar healthSlider;
    public Node shieldIcon;

    Figure figure = null!;
    Picture shield = null!;
    double vulnerableFrom;

    public required int maxHealth;
    public int currentHealth { get; private set; }
    public int shieldCount { get; private set; }
    public bool isDead => currentHealth == 0;

    /// <summary>Raised when the hero is beaten.</summary>
    public Signal Died { get; } = new();

    protected override void OnCreate()
    {
        figure = Figures.Make(Node, Awake, Theme.Blue, Height);
        figure.Hat = Art.Emoji("top-hat");
        figure.Hold(Art.Emoji("magic-wand"), 45);
        figure.Order = Figures.OrderAt(Node);
        shield = Node.AddChild("Shield").At(0.1f, Height / 2).AddPicture(Props.Bubble, Height * 1.25f);
        shield.Order = 800;
        InitializePlayer();
    }

    public void InitializePlayer()
    {
        (currentHealth, shieldCount, vulnerableFrom) = (maxHealth, 0, 0);
        figure.Head = Art.Emoji(Awake);
        figure.GetUp();
        Show();
    }

    public void CastSkill(GySkillType type, int matchCount)
    {
        if (isDead) return;
        figure.SwingArm();
        switch (type)
        {
            case GySkillType.Meat: Heal(HealAmount + HealPerMatch * (matchCount - Shortest)); break;
            case GySkillType.Shield: AddShield(ShieldAmount + matchCount - Shortest); break;
            default: GySkill.Launch(Node.Parent!, Node.Position2D + new Vector2(1, Height * 0.45f), type, matchCount); break;
        }
    }

    void Heal(int amount)
    {
        currentHealth = Math.Min(maxHealth, currentHealth + amount);
        this.ShowFloatingText($"+{amount}", Theme.Green);
        var heart = Node.AddChild("Heart").At(0.9f, Height * 0.6f).AddPicture(GyIcon.Heart, 0.9f);
        heart.Order = 850;
        heart.MoveBy(new(0, 1.6f), 1);
        heart.FadeTo(0, 0.4f).Delay(0.6f).Then(heart.Node.Destroy);
        Sound.Play(Sounds.Heal);
        Show();
    }

    void AddShield(int amount)
    {
        shieldCount = Math.Min(MaxShields, shieldCount + amount);
        Sound.Play(Sounds.Shield);
        Show();
        shield.PunchScale();
    }

    /// <summary>
    /// Reduces the hero's health, or uses up a shield instead. After a loss of health the hero is invulnerable for a moment.
    /// </summary>
    public void TakeDamage(int damage)
    {
        if (isDead || Time.Now < vulnerableFrom) return;
        Sound.Play(shieldCount > 0 ? Sounds.Shield : Sounds.Cat);
        if (shieldCount > 0) shieldCount--;
        else
        {
            currentHealth = Math.Max(0, currentHealth - damage);
            vulnerableFrom = Time.Now + invulnerabilityDuration;
            this.ShowFloatingText($"-{damage}", Theme.Red);
            figure.Shake(0.1f);
        }
        Show();
        if (!isDead) return;
        figure.Head = Art.Emoji("crying-cat");
        figure.Fall();
        Died.Raise();
    }

    void Show()
    {
        healthSlider.Fraction = (float)currentHealth / maxHealth;
        shieldIcon.IsActive = shieldCount > 0;
        shieldIcon.SetText($"{shieldCount}");
        shield.Node.IsActive = shieldCount > 0;
    }
}
