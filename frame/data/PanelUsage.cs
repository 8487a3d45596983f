namespace Whale.Frame;

/// <summary>Played minutes that count against a panel's daily minutes.</summary>
sealed class PanelUsage
{
    public string panel_key = "";
    public int add_minutes;

    /// <summary>Day in Beijing on which they were played. The upload may arrive on a later day.</summary>
    public string usage_date = "";
}
