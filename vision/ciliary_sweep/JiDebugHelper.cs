namespace Whale.Vision.CiliarySweep;

/// <summary>A debug panel that lists which components of the exercise exist, with buttons to try them.</summary>
public sealed class JiDebugHelper : Component
{
    Label status = null!;

    protected override void OnStart()
    {
        var box = Card(
            status = Note(""),
            Button("测试开始游戏", Theme.Grey, () => World.Find<JiGameManager>()?.StartGame()),
            Button("强制重新初始化", Theme.Grey, () => World.Find<JiGameManager>()?.InitializeComponents()),
            Button("输出组件状态", Theme.Grey, LogComponentStatus)).At(Anchor.TopLeft);
        box.UniformScale = 0.6f;
    }

    protected override void OnUpdate() => status.SetText($"睫状肌训练游戏 - 调试信息\n{string.Join('\n', Status())}");

    void LogComponentStatus()
    {
        foreach (var line in Status())
        {
            if (line.StartsWith('✗')) Log.Error(line);
            else Log.Info(line);
        }
    }

    IEnumerable<string> Status() =>
    [
        World.Find<JiGameManager>() is { } manager ? $"✓ JiGameManager: 已初始化\n当前状态: {manager.CurrentState}" : "✗ JiGameManager: 未初始化",
        Found<JiUIController>(),
        Found<JiBallMovement>(),
        Found<JiTimerSystem>(),
        Found<JiAudioManager>(),
    ];

    string Found<T>() where T : Component => World.Find<T>() ? $"✓ {typeof(T).Name}: 已找到" : $"✗ {typeof(T).Name}: 未找到";
}
