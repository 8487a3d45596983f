namespace Whale.Frame;

/// <summary>Row for one day in the list of training records.</summary>
public sealed class TrTrainingRecordItem : Component
{
    public const float Width = 1240;

    const float Height = 76;
    const int MaxTextLength = 20;

    public required Label dateText, projectText, durationText;

    public static TrTrainingRecordItem Make()
    {
        var row = Drawing(new RoundedPanel { Color = Theme.Mist.WithAlpha(0.35f), Radius = 24 }, Width, Height);
        var leftEdge = new Vector2(0, 0.5f);
        var rightEdge = new Vector2(1, 0.5f);
        return row.Node.Add(new TrTrainingRecordItem
        {
            dateText = row.AddElement(SmallText().Pinned(leftEdge, x: 30)),
            projectText = row.AddElement(SmallText().Pinned(leftEdge, x: 360)),
            durationText = row.AddElement(SmallText().Pinned(rightEdge, x: -30)),
        });
    }

    static Label SmallText()
    {
        var text = Text("");
        text.FontSize = Theme.NoteSize;
        return text;
    }

    /// <summary>Sets the texts of the row. A long list of games is truncated, and a tooltip shows the whole list.</summary>
    public void SetData(string date, string projects, string duration)
    {
        dateText.Text = date;
        durationText.Text = duration;
        projectText.Text = projects.Truncate(MaxTextLength, ellipsis: "...");
        if (projects.Length > MaxTextLength) Node.Add(new TooltipTrigger { tooltipText = projects });

        var color = ColorFor(date, duration);
        dateText.Tint = color;
        projectText.Tint = color;
        durationText.Tint = color;
    }

    static Color ColorFor(string date, string duration)
    {
        // The rows have dates in Beijing time. The highlighted one has the date of this computer, which can be another day.
        var isToday = date == TrTimeUtil.DateText(TrTimeUtil.GetLocalTime());
        if (isToday) return Theme.Blue;
        return duration == "" ? Theme.FaintInk : Theme.Ink;
    }
}
