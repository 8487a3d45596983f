namespace Whale.Frame;

/// <summary>A day in the list of records.</summary>
public sealed class TrTrainingRecordItem : Component
{
    public const float Width = 1240;

    const float Height = 76;
    const int LongestText = 20;

    public Label dateText = null!, projectText = null!, durationText = null!;

    public static TrTrainingRecordItem Make()
    {
        var row = Drawing(new Plate { Color = Theme.Mist.WithAlpha(0.35f), Radius = 24 }, Width, Height);
        var item = new TrTrainingRecordItem
        {
            dateText = row.Put(Column(0, 0)),
            projectText = row.Put(Column(330, 0)),
            durationText = row.Put(Column(0, 1)),
        };
        return row.Node.Add(item);

        static Label Column(float x, float side)
        {
            var text = Text("");
            text.FontSize = Theme.NoteSize;
            var box = text.Node.Get<Box>()!;
            (box.Anchor, box.Pivot, box.Offset) = (new(side, 0.5f), new(side, 0.5f), new(side == 0 ? x + 30 : -30, 0));
            return text;
        }
    }

    /// <summary>Projects that need more room than there is are cut short, and shown whole under the pointer.</summary>
    public void SetData(string date, string projects, string duration)
    {
        dateText.Text = date;
        durationText.Text = duration;
        projectText.Text = projects.Length > LongestText ? projects[..(LongestText - 3)] + "..." : projects;
        if (projects.Length > LongestText) Node.Add(new TooltipTrigger { tooltipText = projects });

        var color = date == TrTimeUtil.Day(TrTimeUtil.GetLocalTime()) ? Theme.Blue : duration == "" ? Theme.FaintInk : Theme.Ink;
        dateText.Tint = projectText.Tint = durationText.Tint = color;
    }
}
