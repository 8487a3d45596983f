namespace Whale.Frame;

/// <summary>One of the seven training categories, as shown to the child.</summary>
/// <param name="Title">Also the training type in the records.</param>
/// <param name="Label">Text on the category's button.</param>
/// <param name="PanelName">Name of the node with the category's games. <see cref="PanelKeyMapping"/> converts it to the key.</param>
/// <param name="PanelKey">Identifies the category in the settings and on the server.</param>
public sealed record TrainingCategory(string Title, string Label, string PanelName, string PanelKey, string Emoji, Color Color)
{
    public static IReadOnlyList<TrainingCategory> All { get; } =
    [
        new("精细刺激训练", "精细刺激", "CijijingxiPanel", "jingxiciji", "bullseye", Theme.Coral),
        new("脱抑制训练", "脱抑制", "TuoyizhiPanel", "tuoyizhi", "glasses", Theme.Amber),
        new("同时视训练", "同时视", "TongshiPanel", "tongshishi", "eyes", Theme.Green),
        new("融合视训练", "融合视", "RonghePanel", "rongheshi", "puzzle-piece", Theme.Teal),
        new("立体视训练", "立体视", "LitiPanel", "litishi", "ice", Theme.Blue),
        new("斜视训练", "斜视训练", "XiePanel", "tiaojie", "compass", Theme.Purple)
        {
            CoverAdvice = "要不要遮住好眼，听医生的", // These exercises train both eyes together.
        },
        new("协同训练", "协同训练", "xietongPanel", "naoshijue", "brain", Theme.Pink),
    ];

    /// <summary>Advice for the parents on whether to cover the good eye.</summary>
    public string CoverAdvice { get; init; } = "不戴红蓝眼镜时大多要遮住好眼，具体听医生的";

    public bool Contains(ListedScene scene) => scene.Category == Title;
}
