namespace Whale.Frame;

/// <summary>
/// The keys of the seven training categories, as used in the settings and by the server. <see cref="TrainingCategory.All"/> shows which
/// category has which key.
/// </summary>
public static class PanelKeyMapping
{
    public static readonly IReadOnlyList<string> Keys =
        ["jingxiciji", "tuoyizhi", "tongshishi", "litishi", "rongheshi", "tiaojie", "naoshijue"];

    /// <summary>
    /// Maps parts of a panel's name to the key of its category. The first match wins, so "xietong" has to come before "xie". These two have
    /// no keys of their own: "xietong" (coordination) uses "naoshijue", and "xie" (strabismus) uses "tiaojie".
    /// </summary>
    static readonly (string NamePart, string Key)[] KeysByNamePart =
    [
        ("jingxi", "jingxiciji"),
        ("ciji", "jingxiciji"),
        ("tuoyizhi", "tuoyizhi"),
        ("tongshi", "tongshishi"),
        ("liti", "litishi"),
        ("ronghe", "rongheshi"),
        ("tiaojie", "tiaojie"),
        ("xietong", "naoshijue"),
        ("xie", "tiaojie"),
        ("naoshijue", "naoshijue"),
    ];

    /// <summary>Returns the key of the category with this panel name, ignoring case. Null if there is none.</summary>
    public static string? GetPanelKey(string panelName)
    {
        foreach (var (namePart, key) in KeysByNamePart)
        {
            if (panelName.Contains(namePart, StringComparison.OrdinalIgnoreCase)) return key;
        }

        if (panelName != "") World.Current?.Log.Warning($"[PanelKeyMapping] 无法识别的面板名称: {panelName}");
        return null;
    }
}
