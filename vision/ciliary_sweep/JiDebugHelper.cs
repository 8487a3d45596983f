namespace Whale.Vision.CiliarySweep;

/// <summary>
/// A panel for developers in the <see cref="CiliarySweepDebugScene"/>. It lists which components of the exercise exist, and has buttons to
/// try them.
/// </summary>
public sealed class JiDebugHelper : Component
{
    Label status = null!;

    protected override void OnStart()
    {
        var card = Card(
            status = Note(""),
            Button("测试开始游戏", Theme.Grey, StartGame),
            Button("强制重新初始化", Theme.Grey, InitializeComponents),
            Button("输出组件状态", Theme.Grey, LogComponentStatus)).At(Anchor.Left);
        card.UniformScale = 0.6f;
    }

    protected override void OnUpdate()
    {
        var managerStatus = ManagerStatus(separator: "\n");
        var lines = string.Join('\n', [managerStatus, .. StatusOfOthers()]);
        status.Text = $"睫状肌训练游戏 - 调试信息\n{lines}";
    }

    void StartGame()
    {
        if (World.Find<JiGameManager>() is { } manager) manager.StartGame();
        else Log.Error("JiGameManager.Instance 为 null，无法测试开始游戏");
    }

    void InitializeComponents()
    {
        if (World.Find<JiGameManager>() is not { } manager) return;
        manager.InitializeComponents();
        Log.Info("强制重新初始化组件完成");
    }

    void LogComponentStatus()
    {
        Log.Info("=== 睫状肌训练游戏组件状态检查 ===");
        LogStatus(ManagerStatus(separator: "，"));
        foreach (var line in StatusOfOthers()) LogStatus(line);
        Log.Info("=== 组件状态检查完成 ===");
    }

    /// <summary>Logs a line of the status. A line with ✗ reports a missing component, which is an error.</summary>
    void LogStatus(string line)
    {
        if (line.StartsWith('✗')) Log.Error(line);
        else Log.Info(line);
    }

    /// <param name="separator">Text between the two parts of the status: whether there is a manager, and its state.</param>
    string ManagerStatus(string separator)
    {
        if (World.Find<JiGameManager>() is not { } manager) return "✗ JiGameManager: 未初始化";
        return $"✓ JiGameManager: 已初始化{separator}当前状态: {manager.CurrentState}";
    }

    string[] StatusOfOthers() =>
        [StatusOf<JiUIController>(), StatusOf<JiBallMovement>(), StatusOf<JiTimerSystem>(), StatusOf<JiAudioManager>()];

    string StatusOf<T>() where T : Component => World.Find<T>() ? $"✓ {typeof(T).Name}: 已找到" : $"✗ {typeof(T).Name}: 未找到";
}
