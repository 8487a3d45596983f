using System.Text.Json.Serialization;

namespace Whale.Frame;

/// <summary>Training data of one day on this device, for all children.</summary>
sealed class TrainingRecordList
{
    const int SecondsPerMinute = 60;

    /// <summary>One record for each child and game.</summary>
    public List<TrainingRecord> records = [];

    /// <summary>
    /// Seconds of training that don't fill a minute yet. Only full minutes are recorded. The keys consist of child, category and game. Older
    /// versions also stored keys without a game.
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

    /// <summary>Adds to the seconds that the child has trained in the category. Returns how many minutes this has completed.</summary>
    public int AddSpentSeconds(int userId, string category, double seconds)
    {
        var secondsBefore = GetSpentSeconds(userId, category);
        var secondsNow = secondsBefore + seconds;
        spentSeconds[CategoryKey(userId, category)] = secondsNow;
        return FullMinutes(secondsNow) - FullMinutes(secondsBefore);
    }

    static int FullMinutes(double seconds) => (int)(seconds / SecondsPerMinute);

    /// <summary>
    /// Adds the seconds of a training session to those left over from the child's earlier sessions. Returns the full minutes, and keeps the
    /// rest. A minute that several games have filled together counts for the game with the most seconds. For example, two games of 40
    /// seconds each give one minute. The first game then has -20 seconds left, the other one 40, and both together 20.
    /// </summary>
    public IEnumerable<(string Category, string Game, int Minutes)> AddSecondsAndTakeMinutes(
        int userId, string category, string game, double seconds)
    {
        var gameKey = $"{CategoryKey(userId, category)} {game}";
        unrecordedSeconds[gameKey] = unrecordedSeconds.GetValueOrDefault(gameKey) + seconds;

        var gameKeys = unrecordedSeconds.Keys.Where(key => IsGameOf(userId, key)).ToArray();
        var fullMinutes = FullMinutes(gameKeys.Sum(key => unrecordedSeconds[key]));
        var gamesOfMinutes = new List<string>();
        for (var minute = 0; minute < fullMinutes; minute++)
        {
            var mostPlayedKey = gameKeys.MaxBy(key => unrecordedSeconds[key])!;
            unrecordedSeconds[mostPlayedKey] -= SecondsPerMinute;
            gamesOfMinutes.Add(mostPlayedKey);
        }
        return gamesOfMinutes.CountBy(key => key).Select(count =>
        {
            var parts = PartsOf(count.Key);
            return (Category: parts[1], Game: parts[2], Minutes: count.Value);
        });
    }

    /// <summary>Splits a key into the child, the category and the game. Only the game's title can contain spaces.</summary>
    static string[] PartsOf(string gameKey) => gameKey.Split(' ', count: 3);

    static bool IsGameOf(int userId, string key) => PartsOf(key) is [var child, _, not ""] && child == $"{userId}";

    static string CategoryKey(int userId, string category) => $"{userId} {category}";
}
