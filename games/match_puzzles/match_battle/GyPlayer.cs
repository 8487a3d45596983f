namespace Whale.MatchPuzzles.MatchBattle;

/// <summary>The hero, a cat that attacks, heals itself or gets a shield when the child connects icons.</summary>
public sealed class GyPlayer : Component
{
    const int MaxShields = 10;

    const float Height = 3.1f;

    const string AwakeHead = "cat-face";
    const string BeatenHead = "crying-cat";

    /// <summary>Health at the start of each battle.</summary>
    public required int maxHealth;

    /// <summary>The skills that attack enemies. Indexed by <see cref="GySkillType"/>.</summary>
    public IReadOnlyList<SkillKind> skillKinds = SkillKind.All;

    /// <summary>Health that a chain of three icons restores.</summary>
    public int baseHealAmount = 20;

    /// <summary>Health that each further icon of the chain restores.</summary>
    public int healPerMatch = 5;

    /// <summary>Number of shields that a chain of three icons brings.</summary>
    public int baseShieldAmount = 2;

    /// <summary>Number of shields that each further icon of the chain brings.</summary>
    public int shieldPerMatch = 1;

    /// <summary>Seconds for which the hero can't be hurt again after losing health.</summary>
    public float invulnerabilityDuration = 0.5f;

    public Bar healthSlider;
    public Node shieldIcon;

    Figure figure = null!;

    /// <summary>The bubble around the hero.</summary>
    Picture shield = null!;

    /// <summary>Time until which the hero can't be hurt.</summary>
    double invulnerableUntil;

    public int currentHealth { get; private set; }
    public int shieldCount { get; private set; }
    public bool isDead => currentHealth == 0;

    /// <summary>Raised when the hero is beaten.</summary>
    public Signal Died { get; } = new();

    protected override void OnCreate()
    {
        figure = Figures.Make(Node, AwakeHead, Theme.Blue, Height);
        figure.Hat = Art.Emoji("top-hat");
        figure.Hold(Art.Emoji("magic-wand"), forwardAngle: 45);
        figure.Order = Figures.OrderAt(Node);
        shield = Node.AddChild("Shield").At(0.1f, Height / 2).AddPicture(Props.Bubble, Height * 1.25f);
        shield.Order = Figures.ShieldOrder;
        InitializePlayer();
    }

    public void InitializePlayer()
    {
        currentHealth = maxHealth;
        shieldCount = 0;
        invulnerableUntil = 0;
        figure.Head = Art.Emoji(AwakeHead);
        figure.GetUp();
        ShowStatus();
    }

    /// <param name="matchCount">Number of icons that the child has linked.</param>
    public void CastSkill(GySkillType type, int matchCount)
    {
        if (isDead) return;
        figure.SwingArm();
        var extraIcons = SkillKind.ExtraIcons(matchCount);
        switch (type)
        {
            case GySkillType.Meat:
                Heal(baseHealAmount + healPerMatch * extraIcons);
                break;
            case GySkillType.Shield:
                AddShield(baseShieldAmount + shieldPerMatch * extraIcons);
                break;
            default:
                var wandPosition = Node.Position2D + new Vector2(1, Height * 0.45f);
                GySkill.Launch(Node.Parent!, wandPosition, skillKinds[(int)type], matchCount);
                break;
        }
    }

    void Heal(int amount)
    {
        currentHealth = Math.Min(maxHealth, currentHealth + amount);
        this.ShowFloatingText($"+{amount}", Theme.Green);
        ShowRisingHeart();
        Sound.Play(Sounds.Heal);
        ShowStatus();
    }

    void ShowRisingHeart()
    {
        var heart = Node.AddChild("Heart").At(0.9f, Height * 0.6f).AddPicture(GyIcon.Heart, 0.9f);
        heart.Order = Figures.SkillOrder;
        heart.MoveBy(new(0, 1.6f), 1);
        heart.FadeTo(0, 0.4f).Delay(0.6f).Then(heart.Node.Destroy);
    }

    void AddShield(int amount)
    {
        shieldCount = Math.Min(MaxShields, shieldCount + amount);
        Sound.Play(Sounds.Shield);
        ShowStatus();
        shield.PunchScale();
    }

    /// <summary>
    /// Reduces the hero's health, or uses up a shield instead. After a loss of health the hero is invulnerable for a moment.
    /// </summary>
    public void TakeDamage(int damage)
    {
        var isInvulnerable = Time.Now < invulnerableUntil;
        if (isDead || isInvulnerable) return;
        if (shieldCount > 0)
        {
            UseUpShield();
            return;
        }

        Sound.Play(Sounds.Cat);
        currentHealth = Math.Max(0, currentHealth - damage);
        invulnerableUntil = Time.Now + invulnerabilityDuration;
        this.ShowFloatingText($"-{damage}", Theme.Red);
        figure.Shake(0.1f);
        ShowStatus();
        if (isDead) Fall();
    }

    /// <summary>Shows that a shield has stopped a blow: the bubble pulses. It bursts if this was the last shield.</summary>
    void UseUpShield()
    {
        Sound.Play(Sounds.Shield);
        shieldCount--;
        ShowStatus();
        if (shieldCount > 0) shield.PunchScale();
        else Burst.ShowAt(Node, shield.Node.Position, BurstLook.Bubbles, width: 2 * Height).Order = Figures.ShieldOrder;
    }

    void Fall()
    {
        figure.Head = Art.Emoji(BeatenHead);
        figure.Fall();
        Died.Raise();
    }

    /// <summary>Shows the current health and shields.</summary>
    void ShowStatus()
    {
        healthSlider.Fraction = (float)currentHealth / maxHealth;
        shieldIcon.IsActive = shieldCount > 0;
        shieldIcon.SetText($"{shieldCount}");
        shield.Node.IsActive = shieldCount > 0;
    }
}
