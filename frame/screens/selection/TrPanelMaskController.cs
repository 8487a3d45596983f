namespace Whale.Frame;

/// <summary>Covers the categories that can't be played today, so that their games can't be opened.</summary>
public sealed class TrPanelMaskController : Component
{
    readonly List<Node> masks = [];

    /// <summary>One page of games for each category, in the order of <see cref="TrainingCategory.All"/>.</summary>
    public required Node[] trainingPanels;

    protected override void OnEnable()
    {
        CategoryTime.OnPanelTimeExhausted += OnPanelTimeExhausted;
        CategoryTime.OnPanelSettingsUpdated += CheckAllPanelsStatus;
        CheckAllPanelsStatus();
    }

    protected override void OnDisable()
    {
        CategoryTime.OnPanelTimeExhausted -= OnPanelTimeExhausted;
        CategoryTime.OnPanelSettingsUpdated -= CheckAllPanelsStatus;
    }

    void OnPanelTimeExhausted(string panelKey) => CheckAllPanelsStatus();

    void CheckAllPanelsStatus()
    {
        foreach (var mask in masks) mask.Destroy();
        masks.Clear();
        // A clinic's server has its own plan.
        var reason = Api.UsesEmbeddedServer ? $"“{TrainingPlan.FileName}”里没写清这类每天练几分钟，或者写的是 0。" : null;
        foreach (var (category, page) in TrainingCategory.All.Zip(trainingPanels))
        {
            var isDisabled = CategoryTime.IsPanelDisabled(category.PanelKey);
            var canBePlayed = CategoryTime.IsPanelAvailable(category.PanelKey);
            if (isDisabled) masks.Add(Cover(page, "locked", "该训练项目暂未开放", reason));
            else if (!canBePlayed) masks.Add(CoverUsedUp(page));
        }
    }

    /// <summary>
    /// Covers a category whose time for today is used up. If the clock's battery is empty, some computers start with the same old date each
    /// day. The category would then stay closed for ever, so the cover asks an adult to correct the date.
    /// </summary>
    static Node CoverUsedUp(Node page)
    {
        var date = TrTimeUtil.GetLocalTime();
        if (TrTimeUtil.IsPossible(TrTimeUtil.DateText(date))) return Cover(page, "crescent-moon", "今日训练时间已用完\n请明天再来");
        return Cover(page, "calendar", $"电脑的日期不对：{date:yyyy年M月d日}\n请大人改一下，再来训练");
    }

    static Node Cover(Node page, string emoji, string text, string? reason = null)
    {
        var message = Text(text);
        message.Tint = Theme.White;
        var column = Column(Picture(Art.Emoji(emoji), 180), message);
        if (reason != null) column.AddElement(Note(reason)).Tint = Theme.White;
        var mask = Layer(column);
        mask.Add(new RoundedPanel { Color = Theme.Night.WithAlpha(0.85f) });
        mask.SetParent(page, keepPosition: false);
        mask.Get<Box>()!.BlocksPointer = true;
        return mask;
    }
}
