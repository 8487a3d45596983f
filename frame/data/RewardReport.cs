namespace Whale.Frame;

/// <summary>Reports to the server which daily reward the child has received on this device.</summary>
sealed class RewardReport
{
    public string reward_date = "";
    public string reward_type = "";
    public int exp_amount;
}
