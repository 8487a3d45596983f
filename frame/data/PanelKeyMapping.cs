namespace Whale.Frame;

/// <summary>The keys that the settings and the server use for the seven training panels.</summary>
public static class PanelKeyMapping
{
    public static readonly IReadOnlyList<string> Keys = ["jingxiciji", "tuoyizhi", "tongshishi", "litishi", "rongheshi", "tiaojie", "naoshijue"];

    /// <summary>
    /// Parts of panel names, with the key for each. The first match wins. The keys of "XiePanel" and "xietongPanel" differ from their
    /// names.
    /// </summary>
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

    /// <summary>Returns the key of the panel with this node name, ignoring case. Null if the name belongs to no panel.</summary>
    public static string? GetPanelKey(string panelName)
    {
        var key = Marks.FirstOrDefault(mark => panelName.Contains(mark.Part, StringComparison.OrdinalIgnoreCase)).Key;
        if (key == null && panelName != "") World.Current?.Log.Warning($"[PanelKeyMapping] 无法识别的面板名称: {panelName}");
        return key;
    }
}
