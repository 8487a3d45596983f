using System.Net.NetworkInformation;
using System.Security.Cryptography;
using Whale.Engine.Storage;

namespace Whale.Frame;

/// <summary>The training server's address, the network status, and the rate limits for requests.</summary>
public sealed class TrAPIConfig : Singleton<TrAPIConfig>
{
    /// <summary>Setting that stores the server's address. The address starts with "https://" and ends with "/admin/api/".</summary>
    public const string AddressSetting = "ServerAddress";

    /// <summary>Setting that stores the secret for video downloads. The server must have the same secret.</summary>
    public const string VideoSecretSetting = "VideoTokenSecret";

    /// <summary>Means that the app uses its embedded server. Requests with this address never leave the app.</summary>
    const string EmbeddedAddress = "https://embedded/admin/api/";

    /// <summary>Seconds between two checks of the network status.</summary>
    const float NetworkCheckPeriod = 30;

    const int MaxRequestsPerMinute = 30;
    const int MaxRequestsPerHour = 300;
    const int Minute = 60;
    const int Hour = 60 * Minute;

    /// <summary>The uploads of the last hour, with the time at which each was sent.</summary>
    readonly List<(string Path, double Time)> recentUploads = [];

    /// <summary>Raised when the network connects (true) or disconnects (false).</summary>
    public event Action<bool>? OnNetworkStatusChanged;

    public string Address { get; private set; } = "";

    /// <summary>Whether the app uses <see cref="TrainingServer"/>, the server inside the app, because no other address is set.</summary>
    public bool UsesEmbeddedServer => Address == EmbeddedAddress;

    /// <summary>The secret for video downloads. The embedded server gets a new one at each start.</summary>
    internal string VideoSecret { get; private set; } = "";

    /// <summary>
    /// Returns the name of the server in the settings, such as "training.example.org", or null if the app uses its embedded server.
    /// </summary>
    public static string? ServerNameIn(Settings appSettings)
    {
        var address = AddressIn(appSettings);
        if (address == EmbeddedAddress) return null;
        return Uri.TryCreate(address, UriKind.Absolute, out var validAddress) ? validAddress.Host : address;
    }

    static string AddressIn(Settings appSettings) => appSettings.GetText(AddressSetting, EmbeddedAddress).TrimEnd('/') + '/';

    protected override void OnAwake()
    {
        Address = AddressIn(World.AppSettings);
        VideoSecret = UsesEmbeddedServer ? RandomNumberGenerator.GetHexString(22) : World.AppSettings.GetText(VideoSecretSetting);
    }

    protected override void OnStart() => Run(WatchNetwork());

    IEnumerator<Wait> WatchNetwork()
    {
        var wasConnected = false;
        while (true)
        {
            var isConnected = UsesEmbeddedServer || NetworkInterface.GetIsNetworkAvailable();
            if (isConnected != wasConnected) OnNetworkStatusChanged?.Invoke(isConnected);
            wasConnected = isConnected;
            yield return Wait.RealSeconds(NetworkCheckPeriod);
        }
    }

    public string GetApiUrl(string path) => Address + path;

    // ---- Rate limits ----

    /// <summary>Whether the number of recent uploads allows another one.</summary>
    internal bool IsBelowUploadLimits
    {
        get
        {
            var uploadsInLastHour = recentUploads.Count(upload => Age(upload) <= Hour);
            var uploadsInLastMinute = recentUploads.Count(upload => Age(upload) <= Minute);
            return uploadsInLastHour < MaxRequestsPerHour && uploadsInLastMinute < MaxRequestsPerMinute;
        }
    }

    /// <summary>
    /// Whether the rate limits allow another request to this path now. Only uploads check this, because they can wait.
    /// </summary>
    public bool CanMakeRequest(string path)
    {
        if (!IsBelowUploadLimits) return false;
        var minInterval = GetMinIntervalForApi(path);
        return recentUploads.All(upload => upload.Path != path || Age(upload) >= minInterval);
    }

    public void RecordRequest(string path)
    {
        recentUploads.RemoveAll(upload => Age(upload) > Hour);
        recentUploads.Add((path, Time.RealNow));
    }

    /// <summary>Returns how many seconds ago an upload was sent.</summary>
    double Age((string Path, double Time) upload) => Time.RealNow - upload.Time;

    /// <summary>Returns the minimum number of seconds between two requests to the same path.</summary>
    static int GetMinIntervalForApi(string path) => path is "update_growth.php" or "update_training.php" ? 3 : 1;
}
