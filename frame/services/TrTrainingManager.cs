namespace Whale.Frame;

/// <summary>
/// Records the time that a child spends in a game. A session begins at the first touch in the game, and ends when "MainScene" has loaded
/// again. Its minutes are then added to the day's records and to the upload queue. Each second also counts against the category's daily
/// time.
/// </summary>
public sealed partial class TrTrainingManager : Singleton<TrTrainingManager>
{
    const string SessionSetting = "OpenTrainingSession";
    const int SavePeriod = 5;

    /// <summary>The training time pauses if a game's menu gets no input for this many seconds.</summary>
    const int LongestWait = 60;

    string preparedTrainingType = "", preparedProjectName = "", preparedSceneName = "";
    bool isGameOpen;
    TrainingSession? currentSession;
    double countedUpTo;
    int waited;

    /// <summary>Seconds played in the current game since the first touch.</summary>
    public int PlayedSeconds { get; private set; }

    protected override void OnStart()
    {
        if (Json.Read<TrainingSession>(World.AppSettings.GetText(SessionSetting)) is { } interrupted) Finish(interrupted);
    }

    /// <summary>Sets which game is about to open. Call this just before loading its scene.</summary>
    public void PrepareTraining(string trainingType, string projectName, string targetSceneName)
    {
        (preparedTrainingType, preparedProjectName, preparedSceneName) = (trainingType, projectName, targetSceneName);
        Log.Info($"[TrTrainingManager] 准备训练信息: {projectName}，目标场景: {targetSceneName}");
    }

    protected override void OnSceneLoaded(string scene)
    {
        if (scene == "MainScene")
        {
            if (currentSession != null) Log.Info($"[TrTrainingManager] 检测到场景切换回主场景，结束当前训练会话: {currentSession.ProjectName}");
            EndTraining();
            isGameOpen = false;
        }
        else if (scene == preparedSceneName)
        {
            EndTraining();
            isGameOpen = true;
            preparedSceneName = "";
        }
    }

    protected override void OnUpdate()
    {
        if (isGameOpen && currentSession == null && Input.WasAnythingPressed) StartTraining();
        if (currentSession is not { } session) return;
        if (Input.HasActivity) waited = 0;
        for (; Time.Played >= countedUpTo + 1; countedUpTo++)
        {
            waited = PausesTrainingTime.IsSeenIn(World) ? waited + 1 : 0;
            if (waited <= LongestWait) CountSecond(session);
        }
    }

    void StartTraining()
    {
        currentSession = new TrainingSession
        {
            UserId = Users.Child ?? 0,
            ProjectName = preparedProjectName,
            TrainingType = preparedTrainingType,
            Day = TrTimeUtil.GetBeijingDay(),
        };
        (countedUpTo, PlayedSeconds, waited) = (Time.Played, 0, 0);
        SaveSession(currentSession);
        Log.Info($"[TrTrainingManager] 开始新训练会话: {currentSession.ProjectName}，场景: {World.SceneName}");
    }

    void CountSecond(TrainingSession session)
    {
        PlayedSeconds++;
        if (session.Day != TrTimeUtil.GetBeijingDay()) PassMidnight(session);
        session.Seconds++;
        session.PanelKey = Panels.CurrentPanelKey;
        if (Panels.SpendSecond()) session.PanelSeconds++;
        if (PlayedSeconds % SavePeriod == 0) SaveSession(session);
    }

    /// <summary>Records the seconds played so far for the previous day, and starts counting from zero for the new day.</summary>
    void PassMidnight(TrainingSession session)
    {
        Finish(session);
        (session.Day, session.Seconds, session.PanelSeconds) = (TrTimeUtil.GetBeijingDay(), 0, 0);
    }

    /// <summary>Saves the current session. If the app crashes, the saved session is recorded at the next start.</summary>
    void SaveSession(TrainingSession session)
    {
        World.AppSettings.Set(SessionSetting, Json.Write(session));
        World.AppSettings.Save();
    }

    /// <summary>
    /// Ends the session and records its minutes. The session is cleared first, so that it can't count twice if recording fails.
    /// </summary>
    public void EndTraining()
    {
        var session = currentSession;
        (currentSession, PlayedSeconds) = (null, 0);
        Panels.EndPanelTraining();
        if (session != null) Finish(session);
    }

    /// <summary>
    /// Records a session and queues its uploads. Both are saved together, so that the session counts exactly once even after a crash.
    /// </summary>
    void Finish(TrainingSession session)
    {
        World.AppSettings.Delete(SessionSetting);
        var day = ReadDay(session.Day);
        foreach (var (game, minutes) in day.TakeMinutes(session.UserId, session.TrainingType, session.ProjectName, session.Seconds))
        {
            var record = new TrainingRecord
            {
                TrainingDateStr = session.Day,
                ProjectName = game,
                TrainingType = session.TrainingType,
                Duration = minutes,
                UserId = session.UserId,
            };
            day.Add(record);
            Uploads.SavePendingSync("training", Json.Write(record), session.UserId);
        }
        day.Spend(session.UserId, session.PanelKey, session.PanelSeconds);
        foreach (var (_, minutes) in day.TakeMinutes(session.UserId, session.PanelKey, "", session.PanelSeconds))
        {
            var usage = new PanelUsage { panel_key = session.PanelKey, add_minutes = minutes, usage_date = session.Day };
            Uploads.SavePendingSync("panel", Json.Write(usage), session.UserId);
        }
        World.AppSettings.Set(DaySetting(session.Day), Json.Write(day));
        mergedInFrame = -1;
        World.AppSettings.Save();
        Log.Info($"[TrTrainingManager] 结束训练会话: {session.ProjectName}，时长: {(int)(session.Seconds / 60)}分钟");

        Uploads.StartSmartSync();
        Growth.CheckAndGiveTrainingReward();
    }

    protected override void OnPause(bool paused)
    {
        if (paused && currentSession != null) SaveSession(currentSession);
    }

    protected override void OnQuit() => EndTraining();
}
