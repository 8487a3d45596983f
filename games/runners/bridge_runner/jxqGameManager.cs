namespace Whale.Runners.BridgeRunner;

/// <summary>A tap stops the next sliding plank. The run ends when the runner steps off the bridge.</summary>
public sealed class jxqGameManager : Game
{
    /// <summary>Points for a plank that snaps into place.</summary>
    const int PerfectStopPoints = 2;

    /// <summary>Until the child has stopped this many sliding planks, the runner waits in front of each one.</summary>
    const int PatientSteps = 3;

    /// <summary>
    /// Despite its name, this is a maximum: a plank snaps into place if it is stopped within this distance of the middle of the bridge.
    /// </summary>
    public float minDeviation = 0.3f;

    public Node overPanel;
    public Bridge bridge;
    public jxqPlayerController playerController;
    public Seascape seascape;

    /// <summary>Number of sliding planks that the child has stopped in this run.</summary>
    int stopped;

    /// <summary>The plank that a tap would have stopped in the previous frame.</summary>
    jxqPlaneController? previousPlank;

    protected override SoundClip RoundMusic => Tunes.Adventure;

    static ScoreManager ScoreKeeper => ScoreManager.Instance!;

    protected override void OnCreate() =>
        playerController.PlayerDie.Add(() => WinIfRecordElseLose(overPanel, closeUpOf: playerController, closeUpSize: new(900, 410)));

    protected override void ResetRound()
    {
        ScoreKeeper.Reset();
        seascape.IsWinter = Random.Chance(0.5f);
        bridge.Lay(seascape.IsWinter);
        playerController.ResetPlayer();
    }

    protected override void Begin()
    {
        stopped = 0;
        playerController.isRunning = true;
    }

    protected override void OnUpdate()
    {
        if (!IsPlaying) return;
        var plank = bridge.NextMovingPlank;
        // If the runner has stepped on a plank that still slides, the child may be about to stop this plank.
        var hasMissedPlank = plank != previousPlank && previousPlank && previousPlank.IsMoving;
        if (hasMissedPlank) ExpectLateTaps(UsualReaction);
        previousPlank = plank;

        if (World.Pointer.WasTapOrSpacePressed)
        {
            // A tap that was meant for the previous plank must not stop this one so far outside that the runner falls.
            var mayStop = !IsTapLate || WouldSupportRunner(plank);
            Stop(mayStop ? plank : null);
        }
        else if (plank)
        {
            // The hand goes down at the right moment for a tap, and stays down for as long as that moment lasts.
            var isTimeToTap = WouldSnap(plank);
            ShowGuideHand(plank, isTimeToTap ? HandGesture.Hold : HandGesture.Wait);
        }

        var isPatient = stopped < PatientSteps;
        var mustWait = isPatient && plank && plank.IsDirectlyAheadOf(bridge.RunnerPosition);
        playerController.isRunning = !mustWait;
    }

    /// <summary>Whether a plank would snap into place if it were stopped now.</summary>
    bool WouldSnap(jxqPlaneController plank) => MathF.Abs(plank.Deviation) <= minDeviation;

    /// <summary>Returns whether the runner could cross a plank if it were stopped now.</summary>
    static bool WouldSupportRunner(jxqPlaneController? plank) => plank && plank.Covers(plank.Home);

    /// <param name="plank">The plank to stop. Null if the tap stops none.</param>
    void Stop(jxqPlaneController? plank)
    {
        if (!plank)
        {
            Sound.Play(Sounds.Tick);
            return;
        }

        stopped++;
        ExpectLateTaps(UsualReaction); // The second tap of a double tap isn't meant for the next plank.
        var isPerfect = WouldSnap(plank);
        plank.Stop(isPerfect);
        if (!isPerfect)
        {
            Sound.Play(Sounds.Place);
            return;
        }

        bridge.CreateGold(plank); // a coin
        ScoreKeeper.AddScore(PerfectStopPoints);
        Sound.Play(Sounds.Right);
        Burst.ShowAt(bridge.Node, plank.Node.Position, BurstLook.Stars, Theme.Yellow, width: 6);
    }

    /// <summary>Handles going back during a run. Opens the result page, from which going back leads to the first page.</summary>
    protected override void GoBack()
    {
        playerController.isRunning = false;
        End(overPanel, after: 0);
    }
}
