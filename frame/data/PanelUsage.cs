namespace Whale.Frame;

/// <summary>Minutes that the child has played in a panel's games. The server subtracts them from the panel's daily minutes.</summary>
sealed class PanelUsage
{
    public string panel_key = "";
    public int add_minutes;

    /// <summary>Day in Beijing on which they were played. The upload may arrive on a later day.</summary>
    public string usage_date = "";
}
