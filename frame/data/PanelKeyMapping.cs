namespace Whale.Frame;

/// <summary>The keys under which the settings and the server know the seven training panels.</summary>
public static class PanelKeyMapping
{
    public static readonly IReadOnlyList<string> Keys = ["jingxiciji", "tuoyizhi", "tongshishi", "litishi", "rongheshi", "tiaojie", "naoshijue"];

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

    /// <summary>The key of a panel by its object's name, however that is spelled; null when it is none.</summary>
    public static string? GetPanelKey(string panelName)
    {
        var key = Marks.FirstOrDefault(mark => panelName.Contains(mark.Part, StringComparison.OrdinalIgnoreCase)).Key;
        if (key == null && panelName != "") World.Current?.Log.Warning($"[PanelKeyMapping] 无法识别的面板名称: {panelName}");
        return key;
    }
}
