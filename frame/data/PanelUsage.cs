namespace Whale.Frame;

/// <summary>Minutes of a panel's budget that were played.</summary>
sealed class PanelUsage
{
    public string panel_key = "";
    public int add_minutes;

    /// <summary>The day in Beijing; the news of it may come later.</summary>
    public string usage_date = "";
}
