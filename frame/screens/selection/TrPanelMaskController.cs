namespace Whale.Frame;

/// <summary>Lays a mask over each page that can't be trained today, so that its games are out of reach.</summary>
public sealed class TrPanelMaskController : Component
{
    readonly Dictionary<string, (MaskType Type, Node Mask)> masks = [];

    public enum MaskType { TimeExhausted, PanelDisabled }

    /// <summary>The pages, by the keys of their panels.</summary>
    public Dictionary<string, Node> trainingPanels = [];

    protected override void OnEnable()
    {
        Panels.OnPanelTimeExhausted += CheckPanelStatus;
        Panels.OnPanelSettingsUpdated += CheckAllPanelsStatus;
        CheckAllPanelsStatus();
    }

    protected override void OnDisable()
    {
        Panels.OnPanelTimeExhausted -= CheckPanelStatus;
        Panels.OnPanelSettingsUpdated -= CheckAllPanelsStatus;
    }

    public void CheckAllPanelsStatus()
    {
        foreach (var key in trainingPanels.Keys) CheckPanelStatus(key);
    }

    public void CheckPanelStatus(string panelKey)
    {
        if (Panels.IsPanelAvailable(panelKey)) HideMask(panelKey);
        else ShowMask(panelKey, Panels.IsPanelDisabled(panelKey) ? MaskType.PanelDisabled : MaskType.TimeExhausted);
    }

    void HideMask(string panelKey)
    {
        if (masks.TryGetValue(panelKey, out var known)) known.Mask.Hide();
    }

    void ShowMask(string panelKey, MaskType type)
    {
        if (masks.TryGetValue(panelKey, out var known) && known.Type != type)
        {
            known.Mask.Destroy();
            known = default;
        }
        if (!known.Mask) masks[panelKey] = known = (type, MakeMask(type, trainingPanels[panelKey]));
        known.Mask.Show();
        known.Mask.BringToFront();
    }

    static Node MakeMask(MaskType type, Node page)
    {
        var (icon, text) = type == MaskType.TimeExhausted ? ("crescent-moon", "今日训练时间已用完\n请明天再来") : ("locked", "该训练项目暂未开放");
        var message = Text(text);
        message.Tint = Theme.White;
        var mask = Layer(Column(Picture(Art.Icon(icon), 180), message)).Named("PanelMask").With(new Plate { Color = Theme.Night.WithAlpha(0.85f) });
        mask.SetParent(page, keepPlace: false);
        mask.Get<Box>()!.BlocksPointer = true;
        return mask;
    }
}
