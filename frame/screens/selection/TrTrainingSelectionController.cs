namespace Whale.Frame;

/// <summary>Shows the games of one training category at a time, and the progress of today's training.</summary>
public sealed class TrTrainingSelectionController : Component
{
    const float ButtonWidth = 340;
    const float ChosenButtonWidth = 392;

    // Each array has one entry per category, in the order of TrainingCategory.All.
    public required Button[] trainingButtons;

    /// <summary>Red dots on the buttons of the categories that have time left today.</summary>
    public required Node[] trainingReminders;

    /// <summary>The pages with the categories' games.</summary>
    public required Node[] trainingPanels;

    public required Button exitButton;

    /// <summary>Progress bar of today's training.</summary>
    public required Bar dailyTrainingSlider;

    public required Label todayCompletedText;

    /// <summary>The home page, which is hidden while the categories are shown.</summary>
    public required Node mainPanel;

    protected override void OnCreate()
    {
        foreach (var (index, button) in trainingButtons.Index()) button.OnClick(() => OnTrainingButtonClick(index));
        exitButton.OnClick(Node.Hide);
        ShowPanel(0);
    }

    protected override void OnEnable()
    {
        mainPanel.Hide();
        CategoryTime.OnPanelTimeExhausted += OnPanelTimeExhausted;
        CategoryTime.OnPanelSettingsUpdated += Refresh;
        Refresh();
    }

    protected override void OnDisable()
    {
        mainPanel.Show();
        CategoryTime.OnPanelTimeExhausted -= OnPanelTimeExhausted;
        CategoryTime.OnPanelSettingsUpdated -= Refresh;
    }

    void OnPanelTimeExhausted(string panelKey) => Refresh();

    public void ShowTrainingSelection()
    {
        Node.Show();
        ShowPanel(0);
    }

    /// <summary>Opens a category, as if the child had tapped its button.</summary>
    /// <param name="panelName">Name of the category's page, such as "XiePanel". This isn't the category's key.</param>
    public void OpenPanel(string panelName)
    {
        ShowTrainingSelection();
        var index = Array.FindIndex(trainingPanels, panel => panel.Name.Equals(panelName, StringComparison.OrdinalIgnoreCase));
        if (index >= 0) OnTrainingButtonClick(index);
    }

    void OnTrainingButtonClick(int index)
    {
        ShowPanel(index);
        Sound.Play(Sounds.Combo(index + 1)); // a higher pitch for each further category
        Log.Info($"[TrTrainingSelectionController] 切换到训练面板: {TrainingCategory.All[index].Title}");
    }

    void ShowPanel(int index)
    {
        trainingPanels[index].ShowInsteadOf(trainingPanels);
        for (var i = 0; i < trainingButtons.Length; i++)
        {
            var layout = trainingButtons[i].Node.Get<Layout>()!;
            layout.MinSize = layout.MinSize with { X = i == index ? ChosenButtonWidth : ButtonWidth };
            trainingButtons[i].Shortcuts = [];
        }
        // The up and down keys choose the neighbouring categories.
        if (index > 0) trainingButtons[index - 1].Shortcuts = [Key.Up];
        if (index < trainingButtons.Length - 1) trainingButtons[index + 1].Shortcuts = [Key.Down];
        Refresh();
    }

    /// <summary>Updates today's progress, and shows which categories have time left.</summary>
    public void Refresh()
    {
        var fraction = GetDailyProgress();
        dailyTrainingSlider.Fraction = fraction;
        todayCompletedText.Text = $"完成{MathF.Round(fraction * 100)}%";
        for (var i = 0; i < trainingPanels.Length; i++)
        {
            var panelKey = TrainingCategory.All[i].PanelKey;
            var isCategoryEnabled = CategoryTime.GetPanelSetting(panelKey) is { IsEnabled: true };
            trainingReminders[i].IsActive = isCategoryEnabled && CategoryTime.GetRemainingSeconds(panelKey) > 0;
        }
    }

    /// <summary>Returns today's minutes of training as a fraction of the daily target, at most 1.</summary>
    public static float GetDailyProgress()
    {
        var trainedMinutes = (float)Training.GetTodayTrainingTime();
        var targetMinutes = CategoryTime.GetDailyTargetMinutes();
        return Math.Clamp(trainedMinutes / targetMinutes, 0, 1);
    }
}
