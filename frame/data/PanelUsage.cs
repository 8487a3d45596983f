namespace Whale.Frame;

/// <summary>Minutes that the child has played in a category. The server subtracts them from the category's daily minutes.</summary>
sealed class PanelUsage
{
    public string panel_key = "";
    public int add_minutes;

    /// <summary>Date in Beijing time on which the child played. The upload may arrive on a later day.</summary>
    public string usage_date = "";
}
