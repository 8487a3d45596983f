namespace Whale.Frame;

/// <summary>The two rewards of a day.</summary>
public sealed partial class TrGrowthManager
{
    const int UsualTarget = 30;
    const float CheckTimeout = 5;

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

    /// <summary>
    /// The child may have got it on another device, which the server knows, or on this one before another child signed in. A server
    /// that doesn't answer takes it from nobody.
    /// </summary>
    IEnumerator<Wait> GiveOnce(DailyReward reward)
    {
        var (user, today) = (Users.CurrentUser!, TrTimeUtil.GetBeijingDay());
        var request = Server.Post("update_growth.php", CheckTimeout, ("check_date", today), ("reward_type", reward.Type));
        yield return request;
        checking.Remove(reward);
        if (Users.CurrentUser != user) yield break;

        Settings.Set(reward.DateSetting, today);
        var report = Json.Write(new RewardReport { reward_date = today, reward_type = reward.Type, exp_amount = reward.Experience });
        if (request.Read<RewardCheckResponse>() is { success: true, data.hasReceived: true }) yield break;
        if (Uploads.GetPendingSyncs().Exists(item => item.Data == report)) yield break;
        Uploads.SavePendingSync("reward", report, user.id);
        AddExperience(reward.Experience);
    }
}
