namespace Whale.Frame;

/// <summary>The seven training panels under the names that they go by: key, object on the selection screen, training type.</summary>
public static class PanelKeyMapping
{
    static readonly (string Key, string Panel, string TrainingType)[] Panels =
    [
        ("jingxiciji", "CijijingxiPanel", "精细刺激训练"),
        ("tuoyizhi", "TuoyizhiPanel", "脱抑制训练"),
        ("tongshishi", "TongshiPanel", "同时视训练"),
        ("litishi", "LitiPanel", "立体视训练"),
        ("rongheshi", "RonghePanel", "融合视训练"),
        ("tiaojie", "TiaojiePanel", "调节训练"),
        ("naoshijue", "NaoshijuePanel", "脑视觉训练"),
    ];

    /// <summary>What tells a panel by its name; the first that fits wins. "XiePanel" and "xietongPanel" spend another panel's budget.</summary>
    static readonly (string Part, string Key)[] Marks =
    [
        ("jingxi", "jingxiciji"), ("ciji", "jingxiciji"),
        ("tuoyizhi", "tuoyizhi"),
        ("tongshi", "tongshishi"),
        ("liti", "litishi"),
        ("ronghe", "rongheshi"),
        ("tiaojie", "tiaojie"),
        ("xietong", "naoshijue"), ("xie", "tiaojie"),
        ("naoshijue", "naoshijue"),
    ];

    public static IEnumerable<string> Keys => Panels.Select(panel => panel.Key);

    /// <summary>The key of a panel by its object's name, however that is spelled; null when it is none.</summary>
    public static string? GetPanelKey(string panelName)
    {
        var key = Marks.FirstOrDefault(mark => panelName.Contains(mark.Part, StringComparison.OrdinalIgnoreCase)).Key;
        if (key == null && panelName != "") World.Current?.Log.Warning($"[PanelKeyMapping] 无法识别的面板名称: {panelName}");
        return key;
    }

    public static string? GetPanelName(string panelKey) => Panels.FirstOrDefault(panel => panel.Key == panelKey).Panel;

    public static string? GetTrainingType(string panelKey) => Panels.FirstOrDefault(panel => panel.Key == panelKey).TrainingType;

    /// <summary>The key of a training type, with or without its "训练".</summary>
    public static string? GetPanelKeyByTrainingType(string trainingType) =>
        Panels.FirstOrDefault(panel => trainingType.Contains(panel.TrainingType.Replace("训练", ""))).Key;
}
