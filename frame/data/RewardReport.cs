namespace Whale.Frame;

/// <summary>Reports to the server that the child has received a daily reward on this device.</summary>
sealed class RewardReport
{
    public string reward_date = "";
    public string reward_type = "";
    public int exp_amount;
}
