namespace Whale.Frame;

/// <summary>The stored form of one day.</summary>
sealed class TrainingRecordList
{
    /// <summary>One for each child and game.</summary>
    public List<TrainingRecord> records = [];

    /// <summary>The seconds of each child and category that are no full minute yet.</summary>
    public Dictionary<string, double> rests = [];

    /// <summary>A second training of the game adds to its record.</summary>
    public void Add(TrainingRecord record)
    {
        if (records.Find(other => other.ProjectName == record.ProjectName && other.UserId == record.UserId) is { } same) same.Duration += record.Duration;
        else records.Add(record);
    }

    /// <summary>The full minutes of a visit and of what the visits before it left over. So many short ones count like a long one.</summary>
    public int TakeMinutes(int userId, string category, double seconds)
    {
        var key = string.Create(null, $"{userId} {category}");
        var all = rests.GetValueOrDefault(key) + seconds;
        rests[key] = all % 60;
        return (int)(all / 60);
    }
}
