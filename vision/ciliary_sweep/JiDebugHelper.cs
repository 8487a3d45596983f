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
            Button("测试开始游戏", Theme.Grey, () => World.Find<JiGameManager>()?.StartGame()),
            Button("强制重新初始化", Theme.Grey, () => World.Find<JiGameManager>()?.InitializeComponents()),
            Button("输出组件状态", Theme.Grey, LogComponentStatus)).At(Anchor.TopLeft);
        card.UniformScale = 0.6f;
    }

    protected override void OnUpdate()
    {
        var lines = string.Join('\n', StatusLines());
        status.Text = $"睫状肌训练游戏 - 调试信息\n{lines}";
    }

    void LogComponentStatus()
    {
        foreach (var line in StatusLines())
        {
            if (line.StartsWith('✗')) Log.Error(line);
            else Log.Info(line);
        }
    }

    /// <summary>Returns a line for each component. Lines with ✗ report a missing one.</summary>
    string[] StatusLines() =>
    [
        ManagerStatus(),
        StatusOf<JiUIController>(),
        StatusOf<JiBallMovement>(),
        StatusOf<JiTimerSystem>(),
        StatusOf<JiAudioManager>(),
    ];

    string ManagerStatus()
    {
        if (World.Find<JiGameManager>() is not { } manager) return "✗ JiGameManager: 未初始化";
        return $"✓ JiGameManager: 已初始化\n当前状态: {manager.CurrentState}";
    }

    string StatusOf<T>() where T : Component => World.Find<T>() ? $"✓ {typeof(T).Name}: 已找到" : $"✗ {typeof(T).Name}: 未找到";
}
