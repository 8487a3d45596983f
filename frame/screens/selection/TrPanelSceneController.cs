namespace Whale.Frame;

/// <summary>Shows all games of a category, or a random selection that changes every week, depending on the server's settings.</summary>
public sealed class TrPanelSceneController : Component
{
    List<Node> allSceneIcons = [];

    public required string panelKey;

    /// <summary>Creates the games' buttons when the category is first opened. Each button is named after its scene.</summary>
    public required Func<List<Node>> makeIcons;

    string WeekSetting => "PanelWeekStart_" + panelKey;
    string VisibleSetting => "PanelVisibleScenes_" + panelKey;

    /// <summary>Setting with the games that the visible ones have replaced.</summary>
    string ReplacedSetting => "PanelLastWeekScenes_" + panelKey;

    /// <summary>Date of the Sunday on which this week began.</summary>
    string WeekStart
    {
        get
        {
            var today = TrTimeUtil.GetLocalTime().Date;
            return TrTimeUtil.DateText(today.AddDays(-(int)today.DayOfWeek));
        }
    }

    protected override void OnCreate() => allSceneIcons = makeIcons();

    protected override void OnEnable() => ApplySceneVisibility();

    void ApplySceneVisibility()
    {
        var setting = CategoryTime.GetPanelSetting(panelKey);
        // If a server sends an unknown mode, the category keeps the games that it shows.
        if (setting is { IsWeeklyRandomMode: true }) Show(ScenesOfThisWeek(setting.SceneCount));
        else if (setting is null or { SceneMode: "all" }) Show([.. allSceneIcons.Select(icon => icon.Name)]);
    }

    void Show(ICollection<string> names)
    {
        foreach (var icon in allSceneIcons) icon.IsActive = names.Contains(icon.Name);
    }

    /// <summary>
    /// Returns the names of this week's games. During the week, they change only if the server asks for a different number of games.
    /// </summary>
    string[] ScenesOfThisWeek(int count)
    {
        var visibleScenes = ReadNames(VisibleSetting);
        var isSameWeek = World.AppSettings.GetText(WeekSetting) == WeekStart;
        var isRightCount = visibleScenes.Length == Math.Min(count, allSceneIcons.Count);
        if (isSameWeek && isRightCount) return visibleScenes;

        // By design, the games shown until now may be picked again, but not those that they have replaced.
        var newScenes = PickScenes(count, avoidedScenes: ReadNames(ReplacedSetting));
        if (visibleScenes.Length > 0) World.AppSettings.Set(ReplacedSetting, string.Join(',', visibleScenes));
        World.AppSettings.Set(VisibleSetting, string.Join(',', newScenes));
        World.AppSettings.Set(WeekSetting, WeekStart);
        World.AppSettings.Save();
        return newScenes;
    }

    /// <summary>Returns the names of random games. Excludes the avoided games, unless too few others are left.</summary>
    string[] PickScenes(int count, string[] avoidedScenes)
    {
        var allScenes = allSceneIcons.ConvertAll(icon => icon.Name);
        if (count >= allScenes.Count) return [.. allScenes];
        var otherScenes = allScenes.Except(avoidedScenes).ToList();
        var candidates = otherScenes.Count < count ? allScenes : otherScenes;
        Random.Shuffle(candidates);
        return [.. candidates.Take(count)];
    }

    string[] ReadNames(string setting) => World.AppSettings.GetText(setting).Split(',', StringSplitOptions.RemoveEmptyEntries);
}
