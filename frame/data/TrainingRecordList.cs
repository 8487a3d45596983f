namespace Whale.Frame;

/// <summary>The stored form of one day.</summary>
sealed class TrainingRecordList
{
    /// <summary>One for each child and game.</summary>
    public List<TrainingRecord> records = [];

    /// <summary>
    /// The seconds that no record has, of each child, category and game. A game that got a full minute with the help of others owes them
    /// what it lacked.
    /// </summary>
    public Dictionary<string, double> rests = [];

    /// <summary>The seconds that each child has spent of each panel's time.</summary>
    public Dictionary<string, double> spent = [];

    /// <summary>A second training of the game adds to its record.</summary>
    public void Add(TrainingRecord record)
    {
        if (records.Find(other => other.ProjectName == record.ProjectName && other.UserId == record.UserId) is { } same) same.Duration += record.Duration;
        else records.Add(record);
    }

    public double SpentBy(int userId, string panelKey) => spent.GetValueOrDefault($"{userId} {panelKey}");

    public void Spend(int userId, string panelKey, double seconds) => spent[$"{userId} {panelKey}"] = SpentBy(userId, panelKey) + seconds;

    /// <summary>
    /// The full minutes that a category has now, so that many short visits count like a long one. Each goes to the game with the most
    /// seconds that aren't recorded yet.
    /// </summary>
    public IEnumerable<(string Game, int Minutes)> TakeMinutes(int userId, string category, string game, double seconds)
    {
        var all = string.Create(null, $"{userId} {category}");
        rests.Remove(all, out var before); // older versions didn't tell the games apart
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
