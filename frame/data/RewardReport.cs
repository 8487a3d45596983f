namespace Whale.Frame;

/// <summary>A reward of the day that was given on this device.</summary>
sealed class RewardReport
{
    public string reward_date = "";
    public string reward_type = "";
    public int exp_amount;
}
