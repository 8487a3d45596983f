namespace Whale.Kit;

/// <summary>A game that is played in rounds.</summary>
public abstract class Game : Component, IUnsavedProgress
{
    /// <summary>Seconds between the end of a round and the result page, so that the player sees what has happened.</summary>
    protected const float ResultDelay = 1.3f;

    /// <summary>Shortest pause in seconds. A pause darkens the screen, so pausing and resuming any faster would make it flash.</summary>
    const float MinPauseSeconds = 0.3f;

    /// <summary>Seconds in which a very good player reacts to something new.</summary>
    const float FastestReaction = 0.3f;

    /// <summary>
    /// Seconds in which most children react to something new. If they tap again sooner, they only repeat the last tap: many children tap
    /// everything twice, or until they see an effect.
    /// </summary>
    public const float UsualReaction = 0.75f;

    /// <summary>Seconds in which even the youngest players react to something new.</summary>
    public const float SlowestReaction = 1.2f;

    /// <summary>
    /// Seconds between two calls of <see cref="SaveResult"/> during a round. The app writes the settings to the disk every few seconds, so a
    /// power cut or a crash hardly changes the result.
    /// </summary>
    const float SavePeriod = 1;

    /// <summary>After the player has followed the guide hand this many times, the hand is no longer shown.</summary>
    const int TimesToLearn = 3;

    /// <summary>Best results before this round. Each key is the name under which a result is saved.</summary>
    readonly Dictionary<string, float> previousBests = [];

    /// <summary>
    /// How often the player has followed the guide hand to each button. All objects that aren't buttons are counted together, under the
    /// <see cref="gamePanel"/>.
    /// </summary>
    readonly Dictionary<Node, int> followCounts = [];

    /// <summary>Whether the objects of a round are still there, even if the round has ended.</summary>
    bool needsReset;

    /// <summary>Time until which a tap is probably meant for objects that have been replaced.</summary>
    double lateTapsEnd = double.NegativeInfinity;

    /// <summary>Time at which the player paused the round.</summary>
    double pauseStart;

    /// <summary>The latest cooldown. It destroys itself when it ends.</summary>
    Cooldown? cooldown;
    IdleHelp idleHelp = null!;
    GuideHand? hand;

    /// <summary>
    /// The page that shows the result of the last run or lost round. Null until a round has ended in this way. The page after a won level
    /// isn't one, because the list of levels shows the win, too.
    /// </summary>
    Node? resultPage;

    /// <summary>The screenshot on the result page.</summary>
    Node? closeUp;

    /// <summary>The page on which the game is played. Result pages open over it as popups.</summary>
    public Node gamePanel;

    /// <summary>
    /// The page that pauses the round when the player goes back. If it is null, going back calls <see cref="GoBack"/>, which leaves the
    /// round.
    /// </summary>
    public Node? PausePanel { get; set; }

    /// <summary>Whether the game has a <see cref="PausePanel"/>, open or not.</summary>
    bool CanPause => PausePanel is { IsDestroyed: false };

    /// <summary>
    /// Whether the back key resumes a paused round. By default it leaves the round, as the back arrow on the screen always does.
    /// </summary>
    protected virtual bool ResumesWithBackKey => false;

    /// <summary>Whether a round is running, even if it is paused.</summary>
    public bool IsPlaying { get; private set; }

    /// <summary>Number of rounds started since the scene opened.</summary>
    internal int Rounds { get; private set; }

    /// <summary>Whether the player has won a round since the scene opened.</summary>
    internal bool HasWon { get; private set; }

    /// <summary>The current level if the game uses <see cref="Levels"/>, otherwise 1.</summary>
    internal int Level { get; set; } = 1;

    /// <summary>The guide hand shows what to do up to this level. Override it if a later level introduces something new.</summary>
    protected virtual int GuidedLevels => 1;

    /// <summary>
    /// Music that begins when the scene opens, stops at the end of each round, and begins again when the next round starts or the player
    /// leaves the result page. For music that plays on between rounds, override <see cref="GameScene.Music"/>.
    /// </summary>
    protected virtual SoundClip? RoundMusic => null;

    /// <summary>
    /// Whether the guide hand is visible, for example to slow the game down meanwhile. If the game doesn't call <see cref="ShowGuideHand"/>
    /// any more, the hand disappears at the end of the frame.
    /// </summary>
    public bool IsGuided => hand && hand.IsVisible;

    /// <summary>Whether this round has beaten a best result of earlier rounds. The first saved result is never a record.</summary>
    public bool IsRecord { get; private set; }

    /// <summary>Whether the player currently has to wait because of a wrong answer.</summary>
    public bool IsCoolingDown => cooldown is { IsDestroyed: false };

    /// <summary>
    /// Whether a tap comes too soon to be meant for the objects that <see cref="ExpectLateTaps"/> has announced. Ignore such a tap.
    /// </summary>
    public bool IsTapLate => Time.Now < lateTapsEnd;

    /// <summary>
    /// Whether going back now would discard the current round. With a <see cref="PausePanel"/> this is always false, because the first step
    /// back only pauses the round. While a popup pauses the game it is false too, because the first step back only closes the popup.
    /// </summary>
    public bool HasUnsavedProgress => IsPlaying && !CanPause && !Time.IsPaused;

    /// <summary>Opens the <see cref="gamePanel"/> and starts a new round. A round that is still running is cancelled.</summary>
    public void Play()
    {
        if (needsReset) Clear();
        needsReset = true;
        IsPlaying = true;
        Rounds++;
        IsRecord = false;
        previousBests.Clear();
        gamePanel.Open(back: StepBack);
        Every(SavePeriod, SaveResult);
        try
        {
            Begin();
        }
        catch (InvalidDataException error)
        {
            // Levels.Load has found no level that can be played.
            Log.Error(error.Message);
            LeaveRound();
        }
    }

    /// <summary>
    /// Starts a level when an author presses its number. By default, this does nothing. Override it in a game without <see cref="Levels"/>.
    /// </summary>
    /// <param name="level">Number of the level, from 1 to 9.</param>
    protected internal virtual void SwitchLevel(int level) { }

    /// <summary>Returns to the page from which the round was started. A round that is still running is cancelled.</summary>
    public void LeaveRound() => gamePanel.Close();

    /// <summary>Pauses the round by opening the <see cref="PausePanel"/>, which the game must have set.</summary>
    public void Pause()
    {
        if (!IsPlaying) return;
        pauseStart = Time.RealNow;
        PausePanel!.Open(back: StepBackFromPause);
    }

    void StepBackFromPause()
    {
        if (Input.WasBackKeyPressed && ResumesWithBackKey) Resume();
        else LeaveRound();
    }

    /// <summary>Resumes the round by closing <see cref="PausePanel"/>, unless the page has only just opened.</summary>
    public void Resume()
    {
        if (Time.RealNow - pauseStart >= MinPauseSeconds) PausePanel!.Close();
    }

    /// <summary>
    /// Override to reset the game for a new round. Called when the scene starts, before another round, and when the player leaves a round.
    /// </summary>
    protected virtual void ResetRound() { }

    /// <summary>Override to start a round. The game has been reset before.</summary>
    protected abstract void Begin();

    /// <summary>
    /// Override to save the result with <see cref="SaveBest"/>. Called every second, when the round ends, and also when the player leaves
    /// it, starts again or closes the app. Don't count anything here.
    /// </summary>
    protected virtual void SaveResult() { }

    /// <summary>
    /// Saves the value under this settings key if it is the highest so far. Call this after each point, or in <see cref="SaveResult"/> if the
    /// value changes all the time.
    /// </summary>
    public void SaveBest(string key, float value)
    {
        // A round that was left at once has no result. If its 0.3 seconds were saved, the next result would be a record.
        if (value < 1) return;

        // The round may save several results, and each has to beat the best result of earlier rounds.
        previousBests.TryAdd(key, Settings.GetFloat(key));
        var previousBest = previousBests[key];
        if (previousBest > 0 && value > previousBest) IsRecord = true;
        Settings.SetIfHigher(key, value);
    }

    /// <summary>Returns the best result of earlier rounds, or 0 if there is none. During a round, the setting already includes this round.</summary>
    protected float BestOfEarlierRounds(string key) => previousBests.GetValueOrDefault(key, Settings.GetFloat(key));

    /// <summary>
    /// Makes the player wait after a wrong answer, so that guessing doesn't pay. If the player is still waiting, the new time replaces the
    /// old one. Does nothing if no round is running.
    /// </summary>
    /// <param name="entities">
    /// Elements or objects that are faded meanwhile, such as the board. They and everything inside them ignore taps.
    /// </param>
    public void CoolDown(float seconds, params ReadOnlySpan<Entity> entities)
    {
        if (!IsPlaying) return;
        if (cooldown) cooldown.End();
        if (hand) hand.Node.Destroy();
        cooldown = Cooldown.Begin(World, seconds, entities);
    }

    /// <summary>
    /// Call this when new objects replace those that the player may be about to tap, for example the answers to the next question. Until the
    /// player can have seen the new ones, <see cref="IsTapLate"/> is true.
    /// </summary>
    /// <param name="seconds">Shortest time in which the player can see the new objects and tap the right one.</param>
    public void ExpectLateTaps(float seconds = FastestReaction)
    {
        var end = Time.Now + seconds;
        lateTapsEnd = Math.Max(lateTapsEnd, end);
    }

    /// <summary>
    /// Shows the guide hand in this frame, so call this in every update for as long as the hand should be visible. By default it appears
    /// only up to the level <see cref="GuidedLevels"/>, and only until the player has followed it a few times.
    /// </summary>
    /// <param name="target">The object to tap, hold or drag.</param>
    /// <param name="drag">Offset by which the hand drags the object, in screen points. By default it taps the object instead.</param>
    /// <param name="idleSeconds">
    /// Seconds without input until the hand appears. If this is set, the hand appears in any level, however often the player has followed
    /// it.
    /// </param>
    public void ShowGuideHand(Entity target, HandGesture gesture = HandGesture.Repeat, Vector2 drag = default, float idleSeconds = 0)
    {
        if (!IsPlaying || IsCoolingDown) return;
        var node = target.ToNode();
        var countedNode = node.Get<Control>() ? node : gamePanel; // Only buttons have a count of their own.
        var isForBeginners = idleSeconds == 0;
        if (isForBeginners && !NeedsGuide(countedNode))
        {
            if (hand) hand.Leave();
            return;
        }
        if (!hand || hand.Target != node)
        {
            // A player who does nothing stays idle when the hand moves on to another target.
            var idleSecondsSoFar = hand ? hand.IdleSeconds : 0;
            hand = GuideHand.At(gamePanel, node, followed: () => CountFollowing(countedNode));
            hand.IdleSeconds = idleSecondsSoFar;
        }
        hand.Point(gesture, drag, idleSeconds);
    }

    bool NeedsGuide(Node countedNode)
    {
        if (Level > GuidedLevels) return false;
        return followCounts.GetValueOrDefault(countedNode) < TimesToLearn || idleHelp.IsPlayerStuck;
    }

    void CountFollowing(Node countedNode)
    {
        var count = followCounts.GetValueOrDefault(countedNode) + 1;
        followCounts[countedNode] = Math.Min(count, TimesToLearn);
    }

    /// <summary>Handles going back during a round if there is no <see cref="PausePanel"/>. By default this leaves the round.</summary>
    protected virtual void GoBack() => LeaveRound();

    // ---- Ending a round. These methods do nothing if no round is running. ----

    /// <summary>Ends the round with confetti and a tune, and then opens the result page.</summary>
    /// <param name="after">Seconds until the page opens.</param>
    protected void Win(Node result, float after = ResultDelay) => Win(() => result.Open(back: LeaveRound), after);

    /// <summary>Ends the round with confetti and a tune.</summary>
    /// <param name="next">Called after the delay, for example to start the next level.</param>
    protected void Win(Action next, float after = ResultDelay)
    {
        if (!IsPlaying) return;
        End(next, after);
        HasWon = true;
        Sound.Play(Sounds.Win);
        Celebrate();
    }

    /// <summary>Ends the round with a quiet tune, and then opens the result page.</summary>
    /// <param name="after">Seconds until the page opens.</param>
    /// <param name="closeUpOf">
    /// The object that was hit or lost. The result page shows a screenshot of this object, so that even children who can't read see why the
    /// round ended. The screenshot includes the UI only if the object belongs to the UI.
    /// </param>
    /// <param name="closeUpSize">
    /// Size of the area in the screenshot, in screen points. Set it if the default doesn't show what hit the object.
    /// </param>
    protected void Lose(Node result, float after = ResultDelay, Entity? closeUpOf = null, Vector2? closeUpSize = null)
    {
        if (!IsPlaying) return;
        if (closeUpOf) ShowCloseUp(closeUpOf.ToNode(), result, closeUpSize);
        End(result, after);
        Sound.Play(Sounds.Lose);
        // The guide hand appears once more in the next round, because the player may not have understood what to do.
        foreach (var (node, count) in followCounts.ToArray()) followCounts[node] = Math.Max(count - 1, 0);
    }

    /// <summary>
    /// Ends a round in which the player tries to beat their best result. Calls <see cref="SaveResult"/> first. After a record, the round then
    /// ends as with <see cref="Win(Node, float)"/>, otherwise as with <see cref="Lose"/>. Both show the screenshot.
    /// </summary>
    protected void WinIfRecordElseLose(Node result, float after = ResultDelay, Entity? closeUpOf = null, Vector2? closeUpSize = null)
    {
        if (!IsPlaying) return;
        SaveResult(); // also sets IsRecord
        if (closeUpOf) ShowCloseUp(closeUpOf.ToNode(), result, closeUpSize);
        if (!IsRecord)
        {
            Lose(result, after);
            return;
        }
        resultPage = result;
        Win(OpenResult, after);
    }

    /// <summary>Ends the round without a sound, and then opens the result page.</summary>
    /// <param name="after">Seconds until the page opens.</param>
    protected void End(Node result, float after = ResultDelay)
    {
        if (!IsPlaying) return;
        resultPage = result;
        End(OpenResult, after);
    }

    /// <summary>Ends the round without a sound.</summary>
    /// <param name="next">Called after the delay, for example to start the next round.</param>
    protected void End(Action next, float after = ResultDelay)
    {
        if (!IsPlaying) return;
        Stop();
        if (RoundMusic != null) Sound.StopMusic();
        After(after, next);
    }

    /// <summary>Opens the result page. This is a method of its own, so that <see cref="StepBack"/> can cancel its delayed call.</summary>
    void OpenResult() => resultPage!.Open(back: LeaveRound);

    /// <summary>
    /// Adds a screenshot of an object and its surroundings to a page, so that even children who can't read see why the round ended. It
    /// replaces the previous screenshot.
    /// </summary>
    /// <param name="subject">The object in the centre of the screenshot.</param>
    /// <param name="size">Size of the area in the screenshot, in screen points.</param>
    protected void ShowCloseUp(Node subject, Node page, Vector2? size = null)
    {
        // The object may move before the screenshot is ready.
        var position = Canvas.PositionOf(subject);
        World.TakeScreenshot(AddToPage, CloseUp.FilterFor(subject));

        void AddToPage(Screenshot screenshot)
        {
            if (closeUp) closeUp.Destroy();
            var art = CloseUp.Of(screenshot, position, size);
            closeUp = page.AddElement(Picture(art, art.Size.Y)).Node;
            closeUp.SiblingIndex = 1; // below the title
        }
    }

    // ---- Page changes and cleanup ----

    protected sealed override void OnStart()
    {
        Pages.Of(gamePanel).PageChanged.Add(OnPageChanged);
        if (PausePanel) PausePanel.Add<PausesGame>();
        idleHelp = gamePanel.Add(new IdleHelp { Game = this });
        PrepareRound();
    }

    /// <summary>Prepares the game for the next round, which begins with <see cref="Play"/>.</summary>
    void PrepareRound()
    {
        if (RoundMusic != null) Sound.PlayMusic(RoundMusic);
        ResetRound();
    }

    /// <summary>
    /// Called when the player goes back from the <see cref="gamePanel"/>. This is possible even after the round has ended. If a result page is
    /// about to open, it then opens at once, so that the player doesn't miss it.
    /// </summary>
    void StepBack()
    {
        if (IsPlaying)
        {
            if (CanPause) Pause();
            else GoBack();
        }
        else if (IsScheduled(OpenResult))
        {
            Cancel(OpenResult);
            OpenResult();
        }
        else
        {
            LeaveRound();
        }
    }

    void OnPageChanged()
    {
        var hasLeftRound = !Pages.Of(gamePanel).IsInHistory(gamePanel);
        if (needsReset && hasLeftRound) Clear();
    }

    /// <summary>Ends the round and removes its objects.</summary>
    void Clear()
    {
        Stop();
        if (closeUp) closeUp.Destroy();
        needsReset = false;
        PrepareRound();
    }

    /// <summary>Ends the round, but leaves its objects on the screen.</summary>
    void Stop()
    {
        SaveResultIfPlaying();
        IsPlaying = false;
        if (cooldown) cooldown.End();
        if (hand) hand.Node.Destroy();
        foreach (var timer in gamePanel.GetAllInChildren<RoundClock>()) timer.Stop();
        CancelCalls();
        StopCoroutines();
    }

    /// <summary>Called when the player leaves the game. A round may still be running.</summary>
    protected sealed override void OnDestroy() => SaveResultIfPlaying();

    /// <summary>Called when the app is closed. A round may still be running.</summary>
    protected sealed override void OnQuit() => SaveResultIfPlaying();

    void SaveResultIfPlaying()
    {
        if (IsPlaying) SaveResult();
    }
}
