namespace Whale.Frame;

/// <summary>Upload that reports a daily reward, which the child has received on this device.</summary>
sealed class RewardReport
{
    public string reward_date = "";
    public string reward_type = "";
    public int exp_amount;
}
