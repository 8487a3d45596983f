namespace Whale.Frame;

/// <summary>Training data of one day on this device, for all children.</summary>
sealed class TrainingRecordList
{
    /// <summary>One record for each child and game.</summary>
    public List<TrainingRecord> records = [];

    /// <summary>Seconds of training that aren't recorded yet, by child, category and game.</summary>
    public Dictionary<string, double> rests = [];

    /// <summary>Seconds that each child has trained in each category.</summary>
    public Dictionary<string, double> spent = [];

    /// <summary>Adds a record. If the child already has one for this game, adds the minutes to that one.</summary>
    public void Add(TrainingRecord record)
    {
        if (records.Find(other => other.ProjectName == record.ProjectName && other.UserId == record.UserId) is { } same) same.Duration += record.Duration;
        else records.Add(record);
    }

    public double SpentBy(int userId, string panelKey) => spent.GetValueOrDefault($"{userId} {panelKey}");

    public void Spend(int userId, string panelKey, double seconds) => spent[$"{userId} {panelKey}"] = SpentBy(userId, panelKey) + seconds;

    /// <summary>
    /// Adds the seconds of a training session to those left over from earlier sessions. Returns the full minutes, and keeps the rest.
    /// </summary>
    public IEnumerable<(string Game, int Minutes)> TakeMinutes(int userId, string category, string game, double seconds)
    {
        var all = string.Create(null, $"{userId} {category}");
        // Older versions stored leftover training seconds per category instead of per game.
        rests.Remove(all, out var before);
        var own = $"{all} ";
        rests[own + game] = rests.GetValueOrDefault(own + game) + before + seconds;
        var games = rests.Keys.Where(key => key.StartsWith(own, StringComparison.Ordinal)).ToArray();
        var takers = new List<string>();
        for (var full = (int)(games.Sum(key => rests[key]) / 60); full > 0; full--)
        {
            var most = games.MaxBy(key => rests[key])!;
            rests[most] -= 60;
            takers.Add(most[own.Length..]);
        }
        return takers.CountBy(taker => taker).Select(count => (count.Key, count.Value));
    }
}
