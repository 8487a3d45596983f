using System.Net.NetworkInformation;
using System.Security.Cryptography;

namespace Whale.Frame;

/// <summary>The training server's address, the network status, and the rate limits for requests.</summary>
public sealed class TrAPIConfig : Singleton<TrAPIConfig>
{
    /// <summary>Setting that stores the server's address. The address starts with "https://" and ends with "/admin/api/".</summary>
    public const string AddressSetting = "ServerAddress";

    /// <summary>Setting that stores the secret for video downloads. The server must have the same secret.</summary>
    public const string VideoSecretSetting = "VideoTokenSecret";

    const string EmbeddedAddress = "https://embedded/admin/api/";
    const float PollPeriod = 30;
    const int MaxRequestsPerMinute = 30, MaxRequestsPerHour = 300;

    readonly List<(string Path, double Time)> requests = [];

    /// <summary>Raised when the network connects (true) or disconnects (false).</summary>
    public event Action<bool>? OnNetworkStatusChanged;

    public string Address { get; private set; } = "";

    /// <summary>Whether the app uses its embedded server.</summary>
    public bool IsEmbedded => Address == EmbeddedAddress;

    /// <summary>The secret for video downloads. The embedded server gets a new one at each start.</summary>
    internal string VideoSecret { get; private set; } = "";

    protected override void OnAwake()
    {
        Address = World.AppSettings.GetText(AddressSetting, EmbeddedAddress).TrimEnd('/') + '/';
        VideoSecret = IsEmbedded ? RandomNumberGenerator.GetHexString(22) : World.AppSettings.GetText(VideoSecretSetting);
    }

    protected override void OnStart() => Run(WatchNetwork());

    IEnumerator<Wait> WatchNetwork()
    {
        for (var wasConnected = false; ;)
        {
            var isConnected = IsEmbedded || NetworkInterface.GetIsNetworkAvailable();
            if (isConnected != wasConnected) OnNetworkStatusChanged?.Invoke(isConnected);
            wasConnected = isConnected;
            yield return Wait.RealSeconds(PollPeriod);
        }
    }

    public string GetApiUrl(string path) => Address + path;

    /// <summary>Whether the rate limits allow another request to this path. Only uploads check this, because they can wait.</summary>
    public bool CanMakeRequest(string path)
    {
        requests.RemoveAll(request => Age(request) > 3600);
        return requests.Count < MaxRequestsPerHour
            && requests.Count(request => Age(request) <= 60) < MaxRequestsPerMinute
            && requests.All(request => request.Path != path || Age(request) >= GetMinIntervalForApi(path));
    }

    public void RecordRequest(string path) => requests.Add((path, Time.RealNow));

    double Age((string Path, double Time) request) => Time.RealNow - request.Time;

    static int GetMinIntervalForApi(string path) => path is "update_growth.php" or "update_training.php" ? 3 : 1;
}
