namespace Whale.Frame;

/// <summary>Gives the daily rewards for signing in and for training.</summary>
public sealed partial class TrGrowthManager
{
    /// <summary>Seconds that the server has to answer whether it has already recorded a reward.</summary>
    const float CheckTimeout = 5;

    static readonly DailyReward LoginReward = new("login", Experience: 10, "LastLoginRewardDate");
    static readonly DailyReward TrainingReward = new("training", Experience: 20, "DailyTrainingRewardDate");

    /// <summary>Rewards for which the app is waiting for the server's answer.</summary>
    readonly HashSet<DailyReward> rewardsBeingChecked = [];

    internal bool IsCheckingReward => rewardsBeingChecked.Count > 0;

    /// <param name="DateSetting">Setting that stores the day of the child's last reward of this type.</param>
    sealed record DailyReward(string Type, int Experience, string DateSetting);

    /// <summary>Gives the daily sign-in reward, as soon as the child sees the main screen.</summary>
    public void CheckAndAddLoginReward()
    {
        var isMainViewOpen = Home.CurrentState == TrGameManager.GameState.Main && World.SceneName == "MainScene";
        if (isMainViewOpen) Offer(LoginReward, TrTimeUtil.GetBeijingDate());
    }

    /// <summary>
    /// Gives the reward for training if the day's records reach the child's target. Also checks the last training day before today, because
    /// the app may have been closed during the last game.
    /// </summary>
    public void CheckAndGiveTrainingReward()
    {
        var targetMinutes = CategoryTime.GetRewardMinutes();
        var today = TrTimeUtil.GetBeijingDate();
        var records = Training.GetRecentRecords(); // the newest first
        var lastDayBeforeToday = records.Select(record => record.TrainingDate).Where(day => day < today).Take(1);
        foreach (var day in lastDayBeforeToday.Append(today))
        {
            var minutes = records.Where(record => record.TrainingDate == day).Sum(record => record.Duration);
            if (minutes >= targetMinutes) Offer(TrainingReward, day);
        }
    }

    /// <summary>Gives the child a day's reward, unless they already have it.</summary>
    void Offer(DailyReward reward, DateTime date)
    {
        if (Users.CurrentUser == null || rewardsBeingChecked.Contains(reward)) return;
        var day = TrTimeUtil.DateText(date);
        var lastRewardDay = ChildSettings.GetText(reward.DateSetting);
        var hasReward = lastRewardDay == day;
        // If the reward is for an earlier day, the child may have it already: today's reward has replaced that day's date in the settings.
        var mayHaveEarlierReward = lastRewardDay == TrTimeUtil.GetBeijingDateText();
        if (hasReward || mayHaveEarlierReward) return;
        rewardsBeingChecked.Add(reward);
        Run(GiveOnce(reward, day));
    }

    /// <summary>Gives the reward, unless the server has already recorded one.</summary>
    IEnumerator<Wait> GiveOnce(DailyReward reward, string day)
    {
        var childId = Users.ChildId!.Value;
        var rewardCheck = AskWhetherGiven(reward, day);
        yield return rewardCheck;
        if (rewardCheck.Refusal != null)
        {
            // The session has probably expired, for example because the child has trained on another computer meanwhile.
            yield return Home.RenewSignIn();
            rewardCheck = AskWhetherGiven(reward, day);
            yield return rewardCheck;
        }
        // First adds the experience that the child has earned on other devices, so that the upload below has the right total.
        if (rewardCheck.IsAnswered) yield return Wait.For(FetchGrowth());
        rewardsBeingChecked.Remove(reward);
        var hasChildChanged = Users.ChildId != childId;
        if (hasChildChanged) yield break;

        ChildSettings.Set(reward.DateSetting, day);
        // If the server doesn't answer, only the day stored on this computer decides, so that children also get rewards offline.
        var wasGivenElsewhere = rewardCheck.Read<RewardCheckResponse>() is { success: true, data.hasReceived: true };
        if (wasGivenElsewhere) yield break;

        // AddExperience saves the settings, so the reward's day, its report and its experience are stored together.
        var report = new RewardReport { reward_date = day, reward_type = reward.Type, exp_amount = reward.Experience };
        Uploads.SavePendingSync("reward", Json.Write(report), childId);
        AddExperience(reward.Experience);
    }

    /// <summary>Asks the server whether it has already recorded the reward. Because of the "check_date", this changes nothing there.</summary>
    static ServerRequest AskWhetherGiven(DailyReward reward, string day) =>
        Server.Post("update_growth.php", CheckTimeout, ("check_date", day), ("reward_type", reward.Type));
}
