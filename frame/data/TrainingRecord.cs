using System.Globalization;

namespace Whale.Frame;

/// <summary>Records how long a child played a game on one day.</summary>
public sealed class TrainingRecord
{
    /// <summary>Cache for <see cref="TrainingDate"/>, which is read very often.</summary>
    DateTime? trainingDate;

    /// <summary>Date in Beijing time, such as "2025-03-01".</summary>
    public string TrainingDateStr = "";

    /// <summary>Title of the game.</summary>
    public string ProjectName = "";

    /// <summary>Title of the game's category.</summary>
    public string TrainingType = "";

    /// <summary>In whole minutes.</summary>
    public int Duration;

    /// <summary>The child who trained. Several children may share a computer.</summary>
    public int UserId;

    /// <summary>The parsed <see cref="TrainingDateStr"/>. Today, if it isn't a date.</summary>
    public DateTime TrainingDate => trainingDate ??= ParseTrainingDate();

    DateTime ParseTrainingDate() =>
        DateTime.TryParse(TrainingDateStr, CultureInfo.InvariantCulture, out var date) ? date.Date : TrTimeUtil.GetBeijingDate();
}
