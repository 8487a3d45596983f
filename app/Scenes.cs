using Whale.Kit.Showcase;
using Whale.Runners.ColourBall;
using Whale.Vision.CiliarySweep;
using Whale.Vision.EyeMusclePath;
using Whale.Vision.PursuitSquare;
using Whale.Vision.ZongheJirouXunlian;

namespace Whale.App;

/// <summary>Every scene of the app; it starts with the first. A game joins by its line here.</summary>
static class Scenes
{
    public static readonly IReadOnlyList<ListedScene> All =
    [
        Scene<ControlsScene>("Controls", "按钮和开关"),
        Scene<PanelsScene>("Panels", "面板"),
        Scene<ListScene>("List", "列表"),
        Scene<EffectsScene>("Effects", "动一动"),
        Scene<QuizScene>("Quiz", "数一数"),
        Scene<CatchScene>("Catch", "接苹果"),
        Scene<FollowScene>("Follow", "跟着看"),

        Scene<PursuitSquareScene>("PursuitSquare", "小球绕方块", "斜视训练"),
        Scene<EyeMusclePathScene>("EyeMusclePath", "小球走四方", "斜视训练"),
        Scene<ZongheJirouXunlianScene>("ZongheJirouXunlian", "小球转圈圈", "斜视训练"),
        Scene<CiliarySweepScene>("CiliarySweep", "小球左右走", "斜视训练"),
        Scene<CiliarySweepDebugScene>("CiliarySweepDebug", "小球左右走（调试）"),

        Scene<ColourBallScene>("jisuxiaoqiu", "极速小球"),
    ];

    static ListedScene Scene<T>(string name, string title, string category = "-") where T : Scene, new() =>
        new(name, title, category, Game: typeof(T).Namespace!, () => new T());
}
