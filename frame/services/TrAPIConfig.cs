using System.Net.NetworkInformation;

namespace Whale.Frame;

/// <summary>Where the training server is, whether there is a way to it, and how often it may be asked.</summary>
public sealed class TrAPIConfig : Single<TrAPIConfig>
{
    /// <summary>The setting with a server's address. It is https and ends with "/admin/api/".</summary>
    public const string AddressSetting = "ServerAddress";

    const string EmbeddedAddress = "https://embedded/admin/api/";
    const float PollPeriod = 30;
    const int MaxRequestsPerMinute = 30, MaxRequestsPerHour = 300;

    readonly List<(string Path, double Time)> requests = [];
    string address = "";
    bool isConnected;

    /// <summary>Raised when the network comes and goes.</summary>
    public event Action<bool>? OnNetworkStatusChanged;

    /// <summary>Whether the app is its own server.</summary>
    public bool IsEmbedded => address == EmbeddedAddress;

    public bool IsConnected
    {
        get => isConnected;
        private set
        {
            if (isConnected == value) return;
            isConnected = value;
            OnNetworkStatusChanged?.Invoke(value);
        }
    }

    protected override void OnAwake() => address = Settings.GetText(AddressSetting, EmbeddedAddress).TrimEnd('/') + '/';

    protected override void OnStart() => Run(WatchNetwork());

    IEnumerator<Wait> WatchNetwork()
    {
        while (true)
        {
            CheckConnection();
            yield return Wait.RealSeconds(PollPeriod);
        }
    }

    public bool CheckConnection() => IsConnected = IsEmbedded || NetworkInterface.GetIsNetworkAvailable();

    public string GetApiUrl(string path) => address + (path.StartsWith('/') ? path[1..] : path);

    /// <summary>Whether this path may be asked again already; for uploads that can wait.</summary>
    public bool CanMakeRequest(string path)
    {
        requests.RemoveAll(request => Age(request) > 3600);
        return requests.Count < MaxRequestsPerHour
            && requests.Count(request => Age(request) <= 60) < MaxRequestsPerMinute
            && requests.All(request => request.Path != path || Age(request) >= GetMinIntervalForApi(path));
    }

    public void RecordRequest(string path) => requests.Add((path, Time.RealNow));

    double Age((string Path, double Time) request) => Time.RealNow - request.Time;

    static int GetMinIntervalForApi(string path) => path switch
    {
        "login.php" => 5,
        "get_training_records.php" or "update_growth.php" or "update_training.php" => 3,
        _ => 1,
    };
}
