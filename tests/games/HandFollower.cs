namespace Whale.Tests.Games;

/// <summary>A simulated child who copies what the guide hand does.</summary>
/// <param name="playsAlone">Whether the child plays on while the hand is hidden. Otherwise the child waits for the hand.</param>
sealed class HandFollower(GameTrial trial, bool playsAlone)
{
    /// <summary>Shorter than usual, because the child only imitates the hand.</summary>
    const float ReactionSeconds = 0.4f;

    readonly World world = trial.Play.World;
    readonly SimulatedChild child = new(trial.Play, delay: ReactionSeconds);

    /// <summary>Whether the hand has shown the latest move. Otherwise the child has chosen it alone.</summary>
    bool wasMoveShown;

    /// <summary>The eyes for which the hand was drawn, or nothing if it never appeared.</summary>
    public HashSet<Eye> EyesThatSawHand { get; } = [];

    /// <summary>Whether the game has marked a move as wrong although the hand had shown it.</summary>
    public bool WasMisled { get; private set; }

    /// <summary>Plays for this many seconds and returns how much the score has grown. In a game without a score, the time counts.</summary>
    public float Play(float seconds)
    {
        var getScore = trial.Score ?? (() => (float)world.Time.Now);
        var firstScore = getScore();
        child.Play(seconds, Act, until: trial.IsOver);
        return getScore() - firstScore;
    }

    void Act()
    {
        var isWrongMoveMarked = world.FindAll<Verdict>().Exists(verdict => !verdict.IsCorrect);
        if (wasMoveShown && isWrongMoveMarked) WasMisled = true;

        var hand = world.Find<GuideHand>();
        var isHandVisible = hand && hand.IsVisible && hand.Target.IsActiveInTree;
        if (isHandVisible)
        {
            Follow(hand!);
        }
        else if (playsAlone)
        {
            wasMoveShown = false;
            trial.Act(child);
        }
    }

    void Follow(GuideHand hand)
    {
        wasMoveShown = true;
        EyesThatSawHand.Add(hand.Eye);
        if (hand.IsPressing) child.Hold(hand);
    }
}
