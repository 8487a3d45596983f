namespace Whale.Frame;

/// <summary>The main view, with the child's statistics and the button that starts the training.</summary>
public sealed class TrMainUIController : Component
{
    const int RecordDays = TrTrainingManager.RecentDays;
    const float SecondsUntilGuide = 1.6f;

    public Button personalButton, refreshButton, serviceButton, exitButton, startTrainingButton;
    public Node personalPanel, servicePanel;
    public Label usernameText, phoneText;
    public Label todayTrainingText, dailyTargetText, monthlyTrainingDaysText, consecutiveDaysText, totalTrainingTimeText, avgDailyTimeText;
    public Bar trainingProgressSlider;
    public ScrollList recordContent;
    public TrTrainingSelectionController trainingSelectionController;
    public TrNewUserGuidePanel newUserGuidePanel;

    protected override void OnStart()
    {
        personalButton.OnClick(OnPersonalButtonClick);
        refreshButton.OnClick(UpdateUserInfo);
        serviceButton.OnClick(servicePanel.Show);
        startTrainingButton.OnClick(trainingSelectionController.ShowTrainingSelection);
        exitButton.OnClick(OnExitButtonClick);

        UpdateUserInfo();
        // Each game stores its category when the child leaves it. The child then returns to this category.
        var categoryOfLastGame = World.AppSettings.GetText(TrReturnButton.LastPanelSetting);
        World.AppSettings.Delete(TrReturnButton.LastPanelSetting);
        if (categoryOfLastGame == "") Run(OfferGuide());
        else trainingSelectionController.OpenPanel(categoryOfLastGame);
    }

    protected override void OnEnable() => CategoryTime.OnPanelSettingsUpdated += UpdateUserInfo;
    protected override void OnDisable() => CategoryTime.OnPanelSettingsUpdated -= UpdateUserInfo;

    /// <summary>Shows the guide to a new child, unless they have already opened the list of games.</summary>
    IEnumerator<Wait> OfferGuide()
    {
        yield return Wait.Seconds(SecondsUntilGuide);
        yield return Wait.While(() => personalPanel.IsActiveInTree || servicePanel.IsActiveInTree);
        var areGamesOpen = trainingSelectionController.IsRunning;
        if (!areGamesOpen && newUserGuidePanel.ShouldShowGuide) newUserGuidePanel.ShowGuide();
    }

    void UpdateUserInfo()
    {
        if (Users.CurrentUser is not { } user) return;
        usernameText.Text = user.Username == "" ? "未知用户" : user.Username;
        phoneText.Text = "手机号：" + (user.Phone == "" ? "未设置" : user.Phone);
        Training.GetMergedTrainingRecords(Show);
    }

    void Show(List<TrainingRecord> records)
    {
        UpdateTrainingRecords(records);
        UpdatePersonalStatistics();
    }

    /// <summary>Shows the statistics, which <see cref="TrTrainingManager"/> calculates from the records of all devices.</summary>
    void UpdatePersonalStatistics()
    {
        todayTrainingText.Text = $"已完成{Training.GetTodayTrainingTime()}分钟";
        dailyTargetText.Text = $"今日目标{CategoryTime.GetDailyTargetMinutes()}分钟";
        trainingProgressSlider.Fraction = TrTrainingSelectionController.GetDailyProgress();
        monthlyTrainingDaysText.Text = $"本月已训练{Training.GetMonthlyTrainingDays()}天";
        consecutiveDaysText.Text = $"连续训练已{Training.GetConsecutiveTrainingDays()}天";
        totalTrainingTimeText.Text = "累计训练时长" + TrTrainingManager.FormatTrainingTime(Training.GetTotalTrainingTime());
        avgDailyTimeText.Text = $"每日平均训练{MathF.Round(Training.GetAverageDailyTrainingTime())}分钟";
        if (trainingSelectionController.IsRunning) trainingSelectionController.Refresh();
    }

    /// <summary>Shows one row for each day, with today at the top.</summary>
    void UpdateTrainingRecords(List<TrainingRecord> records)
    {
        foreach (var row in recordContent.Content.Node.Children) row.Destroy();
        var today = TrTimeUtil.GetBeijingDate();
        for (var daysAgo = 0; daysAgo < RecordDays; daysAgo++)
        {
            var day = today.AddDays(-daysAgo);
            var recordsOfDay = records.FindAll(record => record.TrainingDate == day);
            var gameTitles = recordsOfDay.Select(record => record.ProjectName).Distinct();
            var duration = recordsOfDay.Count == 0 ? "" : $"{recordsOfDay.Sum(record => record.Duration)}分钟";
            var row = recordContent.AddElement(TrTrainingRecordItem.Make());
            row.SetData(TrTimeUtil.DateText(day), string.Join('、', gameTitles), duration);
        }
    }

    void OnPersonalButtonClick()
    {
        personalPanel.Show();
        UpdateUserInfo();
    }

    void OnExitButtonClick()
    {
        // Families use this button to let another child sign in. After a closed window, the same child continues.
        Home.ShowLoginAtNextStart();
        Uploads.SaveOfflineUserData();
        World.Exit();
    }
}
