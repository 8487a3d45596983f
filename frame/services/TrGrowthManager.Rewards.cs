namespace Whale.Frame;

/// <summary>The two rewards of a day.</summary>
public sealed partial class TrGrowthManager
{
    const int UsualTarget = 30;
    const float CheckTimeout = 5, ReportTimeout = 10;

    static readonly DailyReward LoginReward = new("login", 10, "LastLoginRewardDate");
    static readonly DailyReward TrainingReward = new("training", 20, "DailyTrainingRewardDate");

    readonly HashSet<DailyReward> checking = [];

    /// <param name="DateSetting">Where the day is kept on which it was last given.</param>
    sealed record DailyReward(string Type, int Experience, string DateSetting);

    /// <summary>The reward for coming, once the main view is open.</summary>
    public void CheckAndAddLoginReward()
    {
        if (Game.CurrentState == TrGameManager.GameState.Main) Offer(LoginReward);
    }

    /// <summary>The reward for training, as soon as the day's records reach the child's target.</summary>
    public void CheckAndGiveTrainingReward()
    {
        var target = Users.CurrentUser?.DailyTrainingMinutes ?? UsualTarget;
        var today = Training.GetRecentRecords().Where(record => record.TrainingDate == TrTimeUtil.GetBeijingDate()).Sum(record => record.Duration);
        if (today > 0 && today >= target) Offer(TrainingReward);
    }

    void Offer(DailyReward reward)
    {
        if (Users.CurrentUser != null && Settings.GetText(reward.DateSetting) != TrTimeUtil.GetBeijingDay() && checking.Add(reward))
            Run(GiveOnce(reward));
    }

    /// <summary>The server is asked first, since the child may have got the reward on another device. If it can't say, this device decides.</summary>
    IEnumerator<Wait> GiveOnce(DailyReward reward)
    {
        var (user, today) = (Users.CurrentUser, TrTimeUtil.GetBeijingDay());
        var request = Server.Post("update_growth.php", CheckTimeout, ("check_date", today), ("reward_type", reward.Type));
        yield return request;
        checking.Remove(reward);
        if (Users.CurrentUser != user) yield break;

        Settings.Set(reward.DateSetting, today);
        if (request.Read<RewardCheckResponse>() is { success: true, data.hasReceived: true }) yield break;
        AddExperience(reward.Experience);
        Server.Post("update_growth.php", ReportTimeout,
            ("reward_date", today), ("reward_type", reward.Type), ("exp_amount", reward.Experience), ("timestamp", TrTimeUtil.GetTimestamp()));
    }
}
