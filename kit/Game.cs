namespace Whale.Kit;

/// <summary>
/// A game in rounds. <see cref="Play"/> begins a round, and <see cref="Win(Node, float)"/>, <see cref="LoseUnlessRecord"/> or <see cref="End(Node, float)"/> ends
/// it, once. Whoever opens a page before <see cref="gamePanel"/> leaves the round: all that the game had planned goes with it, also a
/// result that was due.
/// </summary>
public abstract class Game : Component, IUnsavedProgress
{
    /// <summary>Seconds in which the end is seen before something covers it.</summary>
    protected const float ResultDelay = 1.3f;

    /// <summary>What was kept before the round.</summary>
    readonly Dictionary<string, float> bestsBefore = [];

    /// <summary>Seconds that a pause lasts at least: it darkens the whole screen, which would flash under a hammered key.</summary>
    const float ShortestPause = 0.3f;

    /// <summary>Who has followed the hand so often needs it no more.</summary>
    const int TimesToLearn = 3;

    bool wasPlayed;
    double paused;
    Cooldown? rest;
    Reminder reminder = null!;
    GuideHand? hand;
    Node? moment;

    /// <summary>How often the hand was followed to each button, and to all other things together, for which the page stands.</summary>
    readonly Dictionary<Node, int> followed = [];

    /// <summary>The page of a round. Results lie over it as popups.</summary>
    public Node gamePanel;

    /// <summary>Opens when the player goes back in a round, which waits meanwhile; one more step back leaves it. Without one the first does.</summary>
    public Node? PausePanel { get; set; }

    public bool IsPlaying { get; private set; }

    /// <summary>How many have begun since the scene opened.</summary>
    internal int Rounds { get; private set; }

    /// <summary>Whether one of them was won.</summary>
    internal bool HasWon { get; private set; }

    /// <summary>The one of its <see cref="Levels"/> that is played. A game that counts levels by itself stays at 1.</summary>
    internal int Level { get; set; } = 1;

    /// <summary>Up to this level a hand shows the way: the first one, unless something new is to be done in a later one.</summary>
    protected virtual int GuidedLevels => 1;

    /// <summary>Whether a hand in play shows what to do.</summary>
    internal bool IsGuided => hand && hand.IsThere;

    /// <summary>Whether the round has beaten the best one before it. The first round of all beats none.</summary>
    public bool IsRecord { get; private set; }

    /// <summary>Whether a wrong answer was given just now, so that no other one counts yet.</summary>
    public bool IsCoolingDown => rest;

    /// <summary>Whether a step back would throw a round away. What holds the game is closed first.</summary>
    public bool HasUnsavedProgress => IsPlaying && !PausePanel && !Time.IsPaused;

    /// <summary>Begins a round, from any page and in the middle of another one.</summary>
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

    /// <summary>Goes back to the page on which the round was begun.</summary>
    public void Leave() => gamePanel.Close();

    /// <summary>Holds the round, for a button or when the player looks away.</summary>
    public void Pause()
    {
        if (!IsPlaying) return;
        paused = Time.RealNow;
        PausePanel!.Open(back: Leave);
    }

    /// <summary>Ends a pause.</summary>
    public void Resume()
    {
        if (Time.RealNow - paused >= ShortestPause) PausePanel!.Close();
    }

    /// <summary>Makes all as it is before a round: at first, after a round that is left, and before another one.</summary>
    protected virtual void ResetRound() { }

    protected abstract void Begin();

    /// <summary>Keeps what the round has come to, if it is the most ever. Say it at the end, or whenever it grows.</summary>
    public void SaveBest(string key, float value)
    {
        if (!bestsBefore.TryGetValue(key, out var best)) bestsBefore[key] = best = Settings.GetFloat(key);
        IsRecord |= best > 0 && value > best;
        Settings.SetIfHigher(key, value);
    }

    /// <summary>After a wrong answer none counts for a while: to look first is quicker than to try all.</summary>
    /// <param name="entities">What waits, such as the board. It is pale meanwhile, and its buttons can't be pressed.</param>
    public void CoolDown(float seconds, params ReadOnlySpan<Entity> entities)
    {
        if (!IsPlaying) return;
        if (rest) rest.End();
        if (hand) hand.Node.Destroy();
        rest = Cooldown.Begin(World, seconds, entities);
    }

    /// <summary>
    /// Lets a hand show what is to be done now. Say it in each update: where nothing is to be done, there is no hand. It leaves who has
    /// followed it three times, comes back to who then does nothing for some seconds, or for once after a lost round, and is there in the
    /// <see cref="GuidedLevels"/> alone.
    /// </summary>
    /// <param name="next">What is to be tapped, held or drawn. Of buttons each is learned by itself.</param>
    /// <param name="isTime">Whether it is the moment for it; before, the hand waits beside it. If nothing is said, it taps again and again.</param>
    /// <param name="drag">In points of the screen: it draws the thing so far, again and again.</param>
    /// <param name="after">
    /// Where a hand would give away what is to be found, it comes, in any level, only to who has done nothing for so many seconds, and goes
    /// with the next touch.
    /// </param>
    /// <returns>Whether the hand is there, so that the game may wait for who needs it.</returns>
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

    /// <summary>What the back key does in a round.</summary>
    protected virtual void GoBack() => Leave();

    // ---- The end of a round. It is told whether there was one to end. ----

    protected bool Win(Node result, float after = ResultDelay) => Win(() => result.Open(back: Leave), after);

    protected bool Win(Action next, float after = ResultDelay)
    {
        if (!End(next, after)) return false;
        HasWon = true;
        Sound.Play(Sounds.Win);
        Celebrate();
        return true;
    }

    /// <summary>Ends softly, unless the round is a record: that is won, however it ended.</summary>
    /// <param name="victim">
    /// Who it befell. The page of the result shows that moment from near, for children who can't read why. The interface is on the picture
    /// only if this is a part of it.
    /// </param>
    /// <param name="viewSize">How much of the screen it shows, in points, where it takes more than a hero to see why.</param>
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

    /// <param name="next">What comes then, such as the next round.</param>
    protected bool End(Action next, float after = ResultDelay)
    {
        if (!IsPlaying) return false;
        Stop();
        After(after, next);
        return true;
    }

    /// <summary>The page shows this moment from near, for children who can't read what happened. <see cref="LoseUnlessRecord"/> does so by itself.</summary>
    /// <param name="subject">Who it befell.</param>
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

    // ---- How it is kept ----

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
