using System.Text.Json.Serialization;

namespace Whale.Frame;

/// <summary>Training data of one day on this device, for all children.</summary>
sealed class TrainingRecordList
{
    const int SecondsPerMinute = 60;

    /// <summary>One record for each child and game.</summary>
    public List<TrainingRecord> records = [];

    /// <summary>
    /// Seconds of training that don't fill a minute yet. Only full minutes are recorded. The keys consist of child, category and game.
    /// </summary>
    [JsonPropertyName("rests")]
    public Dictionary<string, double> unrecordedSeconds = [];

    /// <summary>Seconds that each child has trained in each category. The keys consist of child and category.</summary>
    [JsonPropertyName("spent")]
    public Dictionary<string, double> spentSeconds = [];

    /// <summary>Adds a record. If the child already has one for this game, adds the minutes to that one.</summary>
    public void Add(TrainingRecord record)
    {
        var recordOfSameGame = records.Find(other => other.ProjectName == record.ProjectName && other.UserId == record.UserId);
        if (recordOfSameGame != null) recordOfSameGame.Duration += record.Duration;
        else records.Add(record);
    }

    /// <summary>Returns how many seconds the child has trained in the category.</summary>
    public double GetSpentSeconds(int userId, string category) => spentSeconds.GetValueOrDefault(CategoryKey(userId, category));

    /// <summary>Adds to the seconds that the child has trained in the category.</summary>
    public void AddSpentSeconds(int userId, string category, double seconds) =>
        spentSeconds[CategoryKey(userId, category)] = GetSpentSeconds(userId, category) + seconds;

    /// <summary>
    /// Adds the seconds of a training session to those left over from earlier sessions. Returns the full minutes, and keeps the rest. A
    /// minute that several games of the category have filled together counts for the game with the most seconds. For example, two games of
    /// 40 seconds each give one minute. The first game then has -20 seconds left, the other one 40, and both together 20.
    /// </summary>
    public IEnumerable<(string Game, int Minutes)> AddSecondsAndTakeMinutes(int userId, string category, string game, double seconds)
    {
        var categoryKey = CategoryKey(userId, category);
        var gamePrefix = categoryKey + " ";
        var gameKey = gamePrefix + game;
        // Older versions stored leftover training seconds per category instead of per game.
        unrecordedSeconds.Remove(categoryKey, out var secondsOfCategory);
        unrecordedSeconds[gameKey] = unrecordedSeconds.GetValueOrDefault(gameKey) + secondsOfCategory + seconds;

        var gameKeys = unrecordedSeconds.Keys.Where(key => key.StartsWith(gamePrefix, StringComparison.Ordinal)).ToArray();
        var fullMinutes = (int)(gameKeys.Sum(key => unrecordedSeconds[key]) / SecondsPerMinute);
        var gamesOfMinutes = new List<string>();
        for (var minute = 0; minute < fullMinutes; minute++)
        {
            var mostPlayedKey = gameKeys.MaxBy(key => unrecordedSeconds[key])!;
            unrecordedSeconds[mostPlayedKey] -= SecondsPerMinute;
            gamesOfMinutes.Add(mostPlayedKey[gamePrefix.Length..]);
        }
        return gamesOfMinutes.CountBy(name => name).Select(count => (Game: count.Key, Minutes: count.Value));
    }

    static string CategoryKey(int userId, string category) => $"{userId} {category}";
}
