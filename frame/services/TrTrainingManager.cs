namespace Whale.Frame;

/// <summary>
/// Records the time that a child spends in a game. A session begins at the first touch in the game, and ends when "MainScene" has loaded
/// again. Its minutes are then added to the day's records and to the upload queue. Each second also counts against the category's daily
/// time.
/// </summary>
public sealed partial class TrTrainingManager : Singleton<TrTrainingManager>
{
    const string SessionSetting = "OpenTrainingSession";

    /// <summary>Seconds of training between two saves of the session. A crash loses at most this many.</summary>
    const int SavePeriod = 5;

    // The game that is about to open. Its scene's name is empty again as soon as it has opened.
    string preparedTrainingType = "";
    string preparedProjectName = "";
    string preparedSceneName = "";

    bool isGameOpen;

    /// <summary>Null before the first touch in a game, and outside of games.</summary>
    TrainingSession? currentSession;

    /// <summary>Counts the seconds of the current session.</summary>
    TrainingClock clock = null!;

    /// <summary>Category of the game that the child has opened on the main screen. Without one it is empty, and no time counts.</summary>
    public string CurrentTrainingType => isGameOpen ? preparedTrainingType : "";

    /// <summary>Seconds trained in the current game since the first touch.</summary>
    public int PlayedSeconds { get; private set; }

    /// <summary>Records a session that was interrupted by a crash.</summary>
    protected override void OnStart()
    {
        var interruptedSession = Json.Read<TrainingSession>(World.AppSettings.GetText(SessionSetting));
        if (interruptedSession != null) RecordSession(interruptedSession);
    }

    // ---- From the game's button to the first touch ----

    /// <summary>Sets which game is about to open. Call this just before loading its scene.</summary>
    public void PrepareTraining(string trainingType, string projectName, string targetSceneName)
    {
        preparedTrainingType = trainingType;
        preparedProjectName = projectName;
        preparedSceneName = targetSceneName;
        Log.Info($"[TrTrainingManager] 准备训练信息: {projectName}，目标场景: {targetSceneName}");
    }

    /// <summary>
    /// Ends the training if the child is back in "MainScene" or has opened another game. Scenes that <see cref="PrepareTraining"/> hasn't
    /// announced are further scenes of the same game, so the training continues there.
    /// </summary>
    protected override void OnSceneLoaded(string scene)
    {
        if (scene == "MainScene")
        {
            if (currentSession != null) Log.Info($"[TrTrainingManager] 检测到场景切换回主场景，结束当前训练会话: {currentSession.ProjectName}");
            EndTraining();
        }
        else if (scene == preparedSceneName)
        {
            EndTraining();
            isGameOpen = true;
            preparedSceneName = "";
        }
    }

    void StartTraining()
    {
        currentSession = new TrainingSession
        {
            UserId = Users.ChildId ?? 0,
            ProjectName = preparedProjectName,
            TrainingType = preparedTrainingType,
            Day = TrTimeUtil.GetBeijingDateText(),
        };
        clock = new TrainingClock(World);
        PlayedSeconds = 0;
        SaveSession(currentSession);
        Log.Info($"[TrTrainingManager] 开始新训练会话: {currentSession.ProjectName}，场景: {World.SceneName}");
    }

    // ---- While the child trains ----

    protected override void OnUpdate()
    {
        if (isGameOpen && currentSession == null && Input.WasAnythingPressed) StartTraining();
        if (currentSession is not { } session) return;
        var isNewDay = session.Day != TrTimeUtil.GetBeijingDateText();
        if (isNewDay) PassMidnight(session);
        var hasTrainedFullSecond = clock.Advance();
        if (hasTrainedFullSecond) CountSecond(session);
    }

    /// <summary>
    /// Records the seconds played so far for the previous day, and starts counting from zero for the new day. This can't wait until the
    /// child plays on: the previous day's reward depends on the old target, and <see cref="TrPanelTrainingManager"/> soon fetches a new one.
    /// </summary>
    void PassMidnight(TrainingSession session)
    {
        RecordSession(session);
        session.Id = Guid.NewGuid();
        session.Day = TrTimeUtil.GetBeijingDateText();
        session.Seconds = 0;
        session.PanelSeconds = 0;
    }

    void CountSecond(TrainingSession session)
    {
        PlayedSeconds++;
        session.Seconds++;
        session.PanelKey = CategoryTime.CurrentPanelKey;
        if (CategoryTime.TrySpendSecond()) session.PanelSeconds++;
        if (PlayedSeconds % SavePeriod == 0) SaveSession(session);
    }

    /// <summary>Saves the current session. If the app crashes, the saved session is recorded at the next start.</summary>
    void SaveSession(TrainingSession session)
    {
        World.AppSettings.Set(SessionSetting, Json.Write(session));
        World.AppSettings.Save();
    }

    // ---- The end of the training ----

    /// <summary>
    /// Ends the session and records its minutes. The session is cleared first, so that it can't count twice if recording fails.
    /// </summary>
    public void EndTraining()
    {
        isGameOpen = false; // No later touch begins another session.
        var session = currentSession;
        currentSession = null;
        PlayedSeconds = 0;
        CategoryTime.EndPanelTraining();
        if (session != null) RecordSession(session);
    }

    /// <summary>
    /// Records a session and queues its uploads. All changes are saved together at the end, so that the session counts exactly once even
    /// after a crash. Don't save in between.
    /// </summary>
    void RecordSession(TrainingSession session)
    {
        World.AppSettings.Delete(SessionSetting);
        // An adult may have corrected the date during the game. Parents would never find minutes that were recorded for the wrong date.
        if (!TrTimeUtil.IsPossible(session.Day)) session.Day = TrTimeUtil.GetBeijingDateText();
        var day = ReadDay(session.Day);
        RecordGames(session, day);
        RecordPanelUsage(session, day);
        World.AppSettings.Set(DaySetting(session.Day), Json.Write(day));
        // The caches lack this session.
        recordsByDay.Remove(session.Day);
        ClearRecordCache();
        World.AppSettings.Save();
        Log.Info($"[TrTrainingManager] 结束训练会话: {session.ProjectName}，时长: {(int)(session.Seconds / 60)}分钟");

        Uploads.StartSmartSync();
        PetWhale.CheckAndGiveTrainingReward();
    }

    /// <summary>
    /// Adds the session's full minutes to the day's records, and queues their uploads. A minute can also count for another game, as
    /// <see cref="TrainingRecordList.AddSecondsAndTakeMinutes"/> explains.
    /// </summary>
    static void RecordGames(TrainingSession session, TrainingRecordList day)
    {
        var minutesByGame = day.AddSecondsAndTakeMinutes(session.UserId, session.TrainingType, session.ProjectName, session.Seconds);
        foreach (var (category, game, minutes) in minutesByGame)
        {
            var record = new TrainingRecord
            {
                TrainingDateStr = session.Day,
                ProjectName = game,
                TrainingType = category,
                Duration = minutes,
                UserId = session.UserId,
            };
            day.Add(record);
            Uploads.SavePendingSync("training", Json.Write(record), session.UserId, session.UploadIdFor(game));
        }
    }

    /// <summary>Records the time that counts against the category's daily limit, and queues the upload of its full minutes.</summary>
    static void RecordPanelUsage(TrainingSession session, TrainingRecordList day)
    {
        // This computer limits the category by its seconds, but the server gets only full minutes.
        var newMinutes = day.AddSpentSeconds(session.UserId, session.PanelKey, session.PanelSeconds);
        if (newMinutes == 0) return;
        var usage = new PanelUsage { panel_key = session.PanelKey, add_minutes = newMinutes, usage_date = session.Day };
        Uploads.SavePendingSync("panel", Json.Write(usage), session.UserId, session.UploadIdFor(session.PanelKey));
    }

    protected override void OnMinimise(bool paused)
    {
        if (paused && currentSession != null) SaveSession(currentSession);
    }

    protected override void OnQuit()
    {
        Uploads.PrepareToClose();
        EndTraining();
        Uploads.StartSmartSync(); // Earlier uploads may have failed.
    }
}
