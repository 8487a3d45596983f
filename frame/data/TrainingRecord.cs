using System.Globalization;

namespace Whale.Frame;

/// <summary>So many minutes of one game on one day.</summary>
public sealed class TrainingRecord
{
    /// <summary>It is asked for many times.</summary>
    DateTime? trainingDate;

    /// <summary>The day in Beijing, such as "2025-03-01".</summary>
    public string TrainingDateStr = "";

    public string ProjectName = "";
    public string TrainingType = "";

    /// <summary>Whole minutes.</summary>
    public int Duration;

    /// <summary>Whose training it is: children may share a computer.</summary>
    public int UserId;

    public DateTime TrainingDate =>
        trainingDate ??= DateTime.TryParse(TrainingDateStr, CultureInfo.InvariantCulture, out var date) ? date.Date : TrTimeUtil.GetBeijingDate();
}
