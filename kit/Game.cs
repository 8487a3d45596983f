namespace Whale.Kit;

/// <summary>
/// A game in rounds. <see cref="Play"/> starts a round. <see cref="Win(Node, float)"/>, <see cref="LoseUnlessRecord"/> or
/// <see cref="End(Node, float)"/> ends it, and further calls do nothing. If the player goes back to a page before <see cref="gamePanel"/>,
/// the round is cancelled with all its delayed calls and coroutines, and a pending result doesn't appear.
/// </summary>
public abstract class Game : Component, IUnsavedProgress
{
    /// <summary>Seconds for which the end of a round stays visible before a page covers it.</summary>
    protected const float ResultDelay = 1.3f;

    /// <summary>Best results before this round, by settings key.</summary>
    readonly Dictionary<string, float> bestsBefore = [];

    /// <summary>Shortest pause in seconds. A pause darkens the whole screen, which would flash if the player hammered the key.</summary>
    const float ShortestPause = 0.3f;

    /// <summary>After following the hand this many times, the player no longer needs it.</summary>
    const int TimesToLearn = 3;

    bool wasPlayed;
    double paused;
    Cooldown? rest;
    Reminder reminder = null!;
    GuideHand? hand;
    Node? moment;

    /// <summary>
    /// How often the player has followed the hand to each button. All other objects count together, under <see cref="gamePanel"/>.
    /// </summary>
    readonly Dictionary<Node, int> followed = [];

    /// <summary>The page on which a round is played. Results appear over it as popups.</summary>
    public Node gamePanel;

    /// <summary>
    /// Opens when the player goes back during a round, and pauses the game. Going back once more leaves the round. If this is null, the
    /// first step back leaves it.
    /// </summary>
    public Node? PausePanel { get; set; }

    public bool IsPlaying { get; private set; }

    /// <summary>Number of rounds since the scene opened.</summary>
    internal int Rounds { get; private set; }

    /// <summary>Whether the player has won a round since the scene opened.</summary>
    internal bool HasWon { get; private set; }

    /// <summary>The level that is played, if the game uses <see cref="Levels"/>. Otherwise it stays 1.</summary>
    internal int Level { get; set; } = 1;

    /// <summary>Last level in which a hand shows what to do. Override it if a later level introduces something new.</summary>
    protected virtual int GuidedLevels => 1;

    /// <summary>Whether a hand is showing what to do.</summary>
    internal bool IsGuided => hand && hand.IsThere;

    /// <summary>Whether this round has beaten the best earlier one. The very first round is no record.</summary>
    public bool IsRecord { get; private set; }

    /// <summary>Whether the player has just given a wrong answer and has to wait before the next one.</summary>
    public bool IsCoolingDown => rest;

    /// <summary>
    /// Whether the next step back discards the round. If the game is paused or has a <see cref="PausePanel"/>, that step only closes or
    /// opens a page.
    /// </summary>
    public bool HasUnsavedProgress => IsPlaying && !PausePanel && !Time.IsPaused;

    /// <summary>Starts a round, from any page or during another round.</summary>
    public void Play()
    {
        if (wasPlayed) Clear();
        IsPlaying = wasPlayed = true;
        Rounds++;
        IsRecord = false;
        bestsBefore.Clear();
        gamePanel.Open(back: StepBack);
        Begin();
    }

    /// <summary>Returns to the page from which the round was started.</summary>
    public void Leave() => gamePanel.Close();

    /// <summary>Pauses the round by opening <see cref="PausePanel"/>.</summary>
    public void Pause()
    {
        if (!IsPlaying) return;
        paused = Time.RealNow;
        PausePanel!.Open(back: Leave);
    }

    /// <summary>Closes <see cref="PausePanel"/>, unless it has only just opened.</summary>
    public void Resume()
    {
        if (Time.RealNow - paused >= ShortestPause) PausePanel!.Close();
    }

    /// <summary>
    /// Override to restore the state before a round. Runs when the scene starts, when a round is left and before another round.
    /// </summary>
    protected virtual void ResetRound() { }

    protected abstract void Begin();

    /// <summary>Stores a result if it is the best so far. Call it at the end of a round, or whenever the value grows.</summary>
    public void SaveBest(string key, float value)
    {
        if (!bestsBefore.TryGetValue(key, out var best)) bestsBefore[key] = best = Settings.GetFloat(key);
        IsRecord |= best > 0 && value > best;
        Settings.SetIfHigher(key, value);
    }

    /// <summary>Makes the player wait after a wrong answer, so that looking is quicker than trying everything.</summary>
    /// <param name="entities">What the player has to wait for, such as the board. It turns pale, and its buttons can't be pressed.</param>
    public void CoolDown(float seconds, params ReadOnlySpan<Entity> entities)
    {
        if (!IsPlaying) return;
        if (rest) rest.End();
        if (hand) hand.Node.Destroy();
        rest = Cooldown.Begin(World, seconds, entities);
    }

    /// <summary>
    /// Lets a hand show what to do now. Call it in every update in which there is something to do: without a call the hand vanishes. It
    /// also stays away once the player has followed it three times, and in levels after <see cref="GuidedLevels"/>. It comes back if the
    /// player does nothing for some seconds, or once after a lost round.
    /// </summary>
    /// <param name="next">What the player should tap, hold or drag. Each button is learned separately.</param>
    /// <param name="isTime">
    /// Whether this is the right moment. Until then the hand waits beside the target. If null, the hand taps again and again.
    /// </param>
    /// <param name="drag">Distance of a drag that the hand demonstrates again and again, in screen points.</param>
    /// <param name="after">
    /// Seconds without input until the hand appears. Set it if the hand would give away what the player has to find. The hand then appears
    /// in any level, and vanishes at the next touch.
    /// </param>
    /// <returns>Whether the hand is visible, so that the game can wait for a player who needs it.</returns>
    public bool Guide(Entity? next, bool? isTime = null, Vector2 drag = default, float after = 0)
    {
        if (!next || !IsPlaying || IsCoolingDown) return false;
        var node = next.ToNode();
        var kind = node.Get<Control>() ? node : gamePanel;
        if (after == 0 && (Level > GuidedLevels || followed.GetValueOrDefault(kind) >= TimesToLearn && !reminder.IsAwaited)) return false;
        if (!hand || hand.Target != node) hand = GuideHand.At(gamePanel, node, Learn(kind));
        hand.Point(isTime, drag, after);
        return hand.IsThere;
    }

    Action Learn(Node kind) => () => followed[kind] = Math.Min(followed.GetValueOrDefault(kind) + 1, TimesToLearn);

    /// <summary>Handles the back key during a round if there is no <see cref="PausePanel"/>.</summary>
    protected virtual void GoBack() => Leave();

    // ---- Ending a round. These methods return false if no round was running. ----

    protected bool Win(Node result, float after = ResultDelay) => Win(() => result.Open(back: Leave), after);

    protected bool Win(Action next, float after = ResultDelay)
    {
        if (!End(next, after)) return false;
        HasWon = true;
        Sound.Play(Sounds.Win);
        Celebrate();
        return true;
    }

    /// <summary>Ends the round with a soft sound. If the round is a record, it counts as won instead.</summary>
    /// <param name="victim">
    /// The object that was hit or lost. The result page shows a close-up of it, for children who can't read the reason. The UI is only
    /// visible in the close-up if the object belongs to it.
    /// </param>
    /// <param name="viewSize">
    /// Part of the screen that the close-up shows, in points. Set it if the reason is further away from the victim.
    /// </param>
    protected bool LoseUnlessRecord(Node result, float after = ResultDelay, Entity? victim = null, Vector2? viewSize = null)
    {
        if (IsPlaying && victim) ShowFromNear(victim.ToNode(), result, viewSize);
        if (IsRecord) return Win(result, after);
        if (!End(result, after)) return false;
        foreach (var kind in followed.Keys) followed[kind] = Math.Max(followed[kind] - 1, 0);
        Sound.Play(Sounds.Lose);
        return true;
    }

    protected bool End(Node result, float after = ResultDelay) => End(() => result.Open(back: Leave), after);

    /// <param name="next">Called after the delay, for example to start the next round.</param>
    protected bool End(Action next, float after = ResultDelay)
    {
        if (!IsPlaying) return false;
        Stop();
        After(after, next);
        return true;
    }

    /// <summary>
    /// Shows a close-up of this moment on a page, for children who can't read what happened. <see cref="LoseUnlessRecord"/> does so by
    /// itself.
    /// </summary>
    /// <param name="subject">The object in the middle of the close-up.</param>
    protected void ShowFromNear(Node subject, Node page, Vector2? viewSize = null)
    {
        var position = Canvas.PositionOf(subject);
        World.Photograph(photo =>
        {
            if (moment) moment.Destroy();
            var picture = CloseUp.Of(photo, position, viewSize);
            moment = page.Put(Picture(picture, picture.Size.Y)).Node;
            moment.SiblingIndex = 1;
        }, CloseUp.ViewOf(subject));
    }

    // ---- Pages and cleaning up ----

    protected sealed override void OnStart()
    {
        Pages.Of(gamePanel).PageChanged.Add(OnPageChanged);
        if (PausePanel) PausePanel.Add<PausesGame>();
        gamePanel.Add(reminder = new Reminder { Game = this });
        ResetRound();
    }

    void StepBack()
    {
        if (!IsPlaying) Leave();
        else if (PausePanel) Pause();
        else GoBack();
    }

    void OnPageChanged()
    {
        if (wasPlayed && !Pages.Of(gamePanel).IsInHistory(gamePanel)) Clear();
    }

    void Clear()
    {
        Stop();
        if (moment) moment.Destroy();
        wasPlayed = false;
        ResetRound();
    }

    void Stop()
    {
        IsPlaying = false;
        if (rest) rest.End();
        if (hand) hand.Node.Destroy();
        foreach (var clock in gamePanel.GetAll<Clock>()) clock.Stop();
        CancelAll();
        StopCoroutines();
    }
}
