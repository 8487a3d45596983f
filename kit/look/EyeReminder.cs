namespace Whale.Kit;

/// <summary>
/// A picture that reminds the child to cover the good eye for a moment. It appears if the child seems to see nothing.
/// <para>
/// Some children's brains ignore the weak eye, so they see nothing that only this eye sees, not even the guide hand. Children with a squint
/// see it in the wrong place, and tap beside it. While the good eye is covered, both see everything where it is.
/// </para>
/// <para>
/// A slow child who sees everything can fail as often as a child who sees nothing. So the picture is visible only for a few seconds per
/// minute. Otherwise, a slow child who obeys would keep the good eye covered for most of the game.
/// </para>
/// </summary>
public sealed class EyeReminder : Drawable
{
    /// <summary>A child who succeeds this many times in a row sees the objects. Fewer successes can be luck.</summary>
    const int SuccessesOfSeeingChild = 3;

    /// <summary>The reminder appears if the child hasn't shown for this many seconds of play that they see the objects.</summary>
    const float Patience = 25;

    /// <summary>Minimum number of seconds of play from one reminder to the next.</summary>
    const float MinPeriod = 60;

    /// <summary>Seconds in which the hand covers the good eye and uncovers it again.</summary>
    const float HandPeriod = 2.4f;

    /// <summary>Seconds for which the reminder is visible. The hand covers the eye twice.</summary>
    const float VisibleSeconds = 2 * HandPeriod;

    const float HandSize = 124;

    /// <summary>Distance by which the hand rises to the eye.</summary>
    const float HandRise = 30;

    /// <summary>Horizontal distance of each eye from the middle, as a fraction of the picture's width.</summary>
    const float EyeDistance = 0.265f;

    static readonly Art Hand = Demo.OutlinedHand("raised-back-of-hand-light");

    int successesInARow;

    /// <summary>Seconds of play until the reminder appears, in this round or a later one.</summary>
    float secondsToAppearance = Patience;

    double disappearanceTime;

    public required Game Game { get; init; }

    public bool IsVisible => Time.Now < disappearanceTime;

    /// <summary>Call this each time the child succeeds in something for which the trained eye has to see.</summary>
    public void CountSuccess()
    {
        successesInARow++;
        // After a reminder, almost a minute may be left. A success must not shorten it.
        if (successesInARow >= SuccessesOfSeeingChild) secondsToAppearance = MathF.Max(secondsToAppearance, Patience);
    }

    /// <summary>Call this after each failure if a child who sees nothing often succeeds by luck in this game.</summary>
    public void CountFailure() => successesInARow = 0;

    protected override void OnUpdate()
    {
        if (!Game.IsPlaying) return;
        secondsToAppearance -= Time.Delta;
        if (secondsToAppearance > 0) return;
        secondsToAppearance = MinPeriod;
        Appear();
    }

    /// <summary>Shows the picture with a movement and a sound, because the child is looking at the middle of the game.</summary>
    void Appear()
    {
        disappearanceTime = Time.Now + VisibleSeconds;
        Node.UniformScale = 0;
        this.ScaleTo(1, 0.5f).Ease(Ease.OutBack);
        Sound.Play(Sounds.Go);
    }

    protected override void Draw(Painter painter)
    {
        if (!IsVisible) return;
        // Both eyes are open, so that the child doesn't keep the good one closed when the hand is away.
        painter.Draw(Glasses.WithOpenEyes, Area);

        // For a third of the time, the hand covers the eye. For another third, it is away, as when the reminder appears and disappears.
        var secondsLeft = (float)(disappearanceTime - Time.Now);
        var phase = secondsLeft / HandPeriod * MathF.Tau;
        var coverage = Math.Clamp(0.5f - MathF.Cos(phase), 0, 1);
        var goodEye = Area.Center + new Vector2(GoodEye.SideFor(Settings) * EyeDistance * Area.Size.X, 0);
        var hand = goodEye - new Vector2(0, (1 - coverage) * HandRise);
        painter.Draw(Hand, Rect.Around(hand, new(HandSize)), color: Color.White.WithAlpha(coverage));
    }
}
