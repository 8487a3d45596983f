using Whale.Vision.Following;

namespace Whale.Vision.CiliarySweep;

/// <summary>
/// A panel for developers in the <see cref="CiliarySweepDebugScene"/>. It shows the state of the exercise's components, and can check for
/// duplicates. Despite its name, it belongs to the app, not to the unit tests.
/// </summary>
public sealed class JiSceneTestHelper : Component
{
    public Key testKey = Key.T;

    Label status = null!;

    protected override void OnStart()
    {
        var card = Card(
            status = Note(""),
            Button("测试开始游戏", Theme.Grey, TestStartGame),
            Button($"快速测试 (按{testKey}键)", Theme.Grey, TestSceneReentryState).WithKey(testKey),
            Button("重置所有组件", Theme.Grey, ResetAllComponents)).At(Anchor.Right);
        card.UniformScale = 0.6f;
    }

    protected override void OnUpdate()
    {
        string[] lines =
        [
            "场景重新进入测试",
            "=== 组件状态 ===",
            Line<JiGameManager>("GameManager", manager => $"{manager.CurrentState}"),
            Line<JiUIController>("UIController", _ => "已找到"),
            Line<JiBallMovement>("BallMovement", ball => ball.IsMoving ? "运动中" : "静止"),
            Line<JiTimerSystem>("TimerSystem", timer => timer.IsTimerRunning ? "运行中" : "停止"),
        ];
        status.Text = string.Join('\n', lines);
    }

    string Line<T>(string name, Func<T, string> stateOf) where T : Component =>
        World.Find<T>() is { } component ? $"✅ {name}: {stateOf(component)}" : $"❌ {name}: 未找到";

    void TestStartGame()
    {
        Log.Info("🧪 开始测试游戏启动功能...");
        if (World.Find<JiGameManager>() is { } manager)
        {
            Log.Info("✅ 通过测试助手调用 StartGame()");
            manager.StartGame();
        }
        else
        {
            Log.Error("💥 无法找到 JiGameManager，测试彻底失败");
        }
    }

    void TestSceneReentryState()
    {
        Log.Info("🧪 === 场景重新进入状态测试 ===");
        if (World.Find<JiGameManager>() is { } manager) Log.Info($"✅ JiGameManager 单例存在，状态：{manager.CurrentState}");
        else Log.Error("❌ JiGameManager 单例不存在");
        Log.Info("事件订阅状态无法从外部检查");
        CheckAllComponents();
        Log.Info("🧪 === 测试完成 ===");
    }

    void ResetAllComponents()
    {
        Log.Info("🔄 重置所有组件...");
        if (World.Find<JiGameManager>() is { } manager)
        {
            manager.ChangeState(GameState.Start);
            Log.Info("✅ 游戏状态已重置");
        }
        else
        {
            Log.Error("❌ 无法重置：JiGameManager.Instance 为 null");
        }
    }

    void CheckAllComponents()
    {
        Log.Info("🔍 检查所有组件...");
        LogCount<JiGameManager>();
        LogCount<JiUIController>();
        LogCount<JiBallMovement>();
        LogCount<JiTimerSystem>();
    }

    /// <summary>Logs how many components of this type exist, and warns if there is more than one.</summary>
    void LogCount<T>() where T : Component
    {
        var count = World.FindAll<T>(includeHidden: true).Count;
        Log.Info($"📊 {typeof(T).Name} 实例数量：{count}");
        if (count > 1) Log.Warning($"⚠️ 发现 {count} 个 {typeof(T).Name} 实例，可能存在重复");
    }
}
