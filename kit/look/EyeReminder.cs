namespace Whale.Kit;

/// <summary>
/// A picture that reminds the child to cover the good eye for a moment. It appears if the child has had hardly any success for a while.
/// <para>
/// Some children's brains ignore the weak eye, so they see nothing that only this eye sees, not even the guide hand. Children with a squint
/// see it in the wrong place, and tap beside it. While the good eye is covered, both see everything where it is.
/// </para>
/// </summary>
public sealed class EyeReminder : Drawable
{
    /// <summary>Seconds of play without a success until the reminder appears.</summary>
    const float Patience = 15;

    /// <summary>
    /// A success makes up for this many seconds without one. A single one isn't enough to hide the reminder, because a child who sees nothing
    /// sometimes succeeds by luck.
    /// </summary>
    const float SecondsPerSuccess = 8;

    /// <summary>Seconds in which the hand covers the good eye and uncovers it again.</summary>
    const float HandPeriod = 2.4f;

    const float HandSize = 124;

    /// <summary>Distance by which the hand rises to the eye.</summary>
    const float HandRise = 30;

    /// <summary>Horizontal distance of each eye from the middle, as a fraction of the picture's width.</summary>
    const float EyeDistance = 0.265f;

    static readonly Art Hand = Demo.OutlinedHand("raised-back-of-hand-light");

    /// <summary>
    /// Seconds of play for which no success has made up yet, even if they were in an earlier round. Two successes always hide the reminder.
    /// </summary>
    float secondsWithoutSuccess;

    public required Game Game { get; init; }

    public bool IsVisible => secondsWithoutSuccess >= Patience;

    /// <summary>Call this each time the child succeeds in something for which the trained eye has to see.</summary>
    public void Postpone() => secondsWithoutSuccess = MathF.Max(0, secondsWithoutSuccess - SecondsPerSuccess);

    protected override void OnUpdate()
    {
        const float maxSeconds = Patience + SecondsPerSuccess;
        if (Game.IsPlaying) secondsWithoutSuccess = MathF.Min(secondsWithoutSuccess + Time.Delta, maxSeconds);
    }

    protected override void Draw(Painter painter)
    {
        if (!IsVisible) return;
        var trainedEye = (Eye)Settings.GetInt(EyeChoice.Setting);
        painter.Draw(Glasses.For(trainedEye), Area);

        // The hand is away for a third of the time, and covers the eye for another third.
        var phase = (float)(Time.Now % HandPeriod) / HandPeriod * MathF.Tau;
        var coverage = Math.Clamp(0.5f - MathF.Cos(phase), 0, 1);
        var directionOfGoodEye = trainedEye == Eye.Left ? 1 : -1;
        var goodEye = Area.Center + new Vector2(directionOfGoodEye * EyeDistance * Area.Size.X, 0);
        var hand = goodEye - new Vector2(0, (1 - coverage) * HandRise);
        painter.Draw(Hand, Rect.Around(hand, new(HandSize)), color: Color.White.WithAlpha(coverage));
    }
}
