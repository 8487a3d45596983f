namespace Whale.Frame;

/// <summary>Gives the daily rewards for signing in and for training.</summary>
public sealed partial class TrGrowthManager
{
    const float CheckTimeout = 5;

    static readonly DailyReward LoginReward = new("login", 10, "LastLoginRewardDate");
    static readonly DailyReward TrainingReward = new("training", 20, "DailyTrainingRewardDate");

    readonly HashSet<DailyReward> checking = [];

    /// <param name="DateSetting">Setting that stores the day of the child's last reward of this type.</param>
    sealed record DailyReward(string Type, int Experience, string DateSetting);

    /// <summary>Gives the daily sign-in reward, as soon as the child sees the main screen.</summary>
    public void CheckAndAddLoginReward()
    {
        if (Home.CurrentState == TrGameManager.GameState.Main && World.SceneName == "MainScene") Offer(LoginReward, TrTimeUtil.GetBeijingDate());
    }

    /// <summary>
    /// Gives the reward for training if the day's records reach the child's target. Also checks yesterday, because the app may have been
    /// closed during the last game.
    /// </summary>
    public void CheckAndGiveTrainingReward()
    {
        var (target, today) = (Panels.GetRewardMinutes(), TrTimeUtil.GetBeijingDate());
        foreach (var day in (DateTime[])[today.AddDays(-1), today])
        {
            var minutes = Training.GetRecentRecords().Where(record => record.TrainingDate == day).Sum(record => record.Duration);
            if (minutes >= target) Offer(TrainingReward, day);
        }
    }

    void Offer(DailyReward reward, DateTime date)
    {
        var (day, last) = (TrTimeUtil.Day(date), Own.GetText(reward.DateSetting));
        if (Users.CurrentUser != null && last != day && last != TrTimeUtil.GetBeijingDay() && checking.Add(reward)) Run(GiveOnce(reward, day));
    }

    /// <summary>Gives the reward, unless the server has already recorded one.</summary>
    IEnumerator<Wait> GiveOnce(DailyReward reward, string day)
    {
        var child = Users.Child!.Value;
        var request = Server.Post("update_growth.php", CheckTimeout, ("check_date", day), ("reward_type", reward.Type));
        yield return request;
        if (request.IsAnswered) yield return Wait.For(FetchGrowth());
        checking.Remove(reward);
        if (Users.Child != child) yield break;

        Own.Set(reward.DateSetting, day);
        if (request.Read<RewardCheckResponse>() is { success: true, data.hasReceived: true }) yield break;
        var report = new RewardReport { reward_date = day, reward_type = reward.Type, exp_amount = reward.Experience };
        Uploads.SavePendingSync("reward", Json.Write(report), child);
        AddExperience(reward.Experience);
    }
}
