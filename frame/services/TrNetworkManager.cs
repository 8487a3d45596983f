using System.Globalization;
using System.Net;
using System.Text.RegularExpressions;

namespace Whale.Frame;

/// <summary>Sends all requests to the training server. If no server address is set, the embedded server answers them.</summary>
public sealed partial class TrNetworkManager(HttpMessageHandler? handler) : Singleton<TrNetworkManager>
{
    const float LoginTimeout = 30, RecordsTimeout = 45;

    /// <summary>Messages that the child sees when a request fails. The first pattern that matches the error applies.</summary>
    static readonly (string Error, string Message)[] Explanations =
    [
        ("404|not found", "网络未连接，请检查网络"),
        ("500|internal server error", "服务器内部错误，请联系客服"),
        ("502|bad gateway", "网关错误，请联系客服"),
        ("503|service unavailable", "服务暂时不可用，请联系客服"),
        ("504|gateway timeout", "网关超时，请检查网络连接"),
        ("507", "这台电脑上的账号文件无法读写，请检查磁盘"),
        ("cannot connect|connection refused", "无法连接到服务器，请检查网络"),
        ("timeout|timed out", "网络连接超时，请检查网络"),
        ("network.*unreachable", "网络不可用，请检查网络连接"),
        ("could not resolve|host not found", "无法解析服务器地址，请检查网络"),
        ("ssl|certificate", "安全连接失败，请检查网络设置"),
        ("malformed|invalid url", "请求地址错误，请联系客服"),
        (".", "网络请求失败，请检查网络后重试"),
        ("", "网络请求失败，请稍后重试"),
    ];

    HttpMessageInvoker network = null!;

    public TrNetworkManager() : this(null) { }

    /// <summary>Whether the last sign-in succeeded.</summary>
    public bool HasSignedIn { get; private set; }

    /// <summary>Whether the server refused the last sign-in for any reason. False if the server couldn't be reached or failed.</summary>
    public bool HasRefused { get; private set; }

    /// <summary>Whether the server rejected the password at the last sign-in. False if the server couldn't be reached or failed.</summary>
    public bool HasRefusedPassword { get; private set; }

    /// <summary>Whether the last sign-in failed only because the name is new. An account can then be created for it.</summary>
    public bool CanOpenAccount { get; private set; }

    protected override void OnAwake() => network = new HttpMessageInvoker(handler
        ?? (Api.IsEmbedded
            ? new TrainingServer(TrainingServer.FileIn(World.Folder), World.Clock, Api.VideoSecret, Log)
            : new SocketsHttpHandler { UseCookies = false, AllowAutoRedirect = false }));

    protected override void OnDestroy() => network.Dispose();

    /// <summary>Posts a form as the signed-in user.</summary>
    public ServerRequest Post(string path, float timeout, params (string Name, object Value)[] fields) =>
        Send(path, Form([("user_id", Users.CurrentUser!.id), .. fields]), CookieFor(path), timeout);

    /// <summary>Sends a GET request as the signed-in user.</summary>
    public ServerRequest Get(string path, float timeout) => Send(path, null, CookieFor(path), timeout);

    /// <summary>
    /// Returns the sign-in cookies for a path, without those that the server has deleted. Servers delete a cookie with a "max-age" of 0 or
    /// with a date in 1970. Ignores all other expiry dates, because this computer's clock may be wrong.
    /// </summary>
    string CookieFor(string path)
    {
        var sent = Expiry().Replace(Users.SessionCookie, expiry => expiry.Value.Contains("1970") ? "; max-age=0" : "");
        try
        {
            if (!sent.Contains('=')) return sent;
            var cookies = new CookieContainer();
            cookies.SetCookies(new Uri(Api.GetApiUrl("login.php")), sent);
            return cookies.GetCookieHeader(new Uri(Api.GetApiUrl(path)));
        }
        catch (CookieException)
        {
            return sent.Split(';')[0];
        }
    }

    /// <summary>Matches a cookie's attribute "expires". The date may contain a comma, which also separates cookies.</summary>
    [GeneratedRegex(@";\s*expires\s*=\s*([a-z]+,)?[^,;]*", RegexOptions.IgnoreCase)]
    private static partial Regex Expiry();

    ServerRequest Send(string path, HttpContent? form, string cookie, float timeout) =>
        new(network, Api.GetApiUrl(path), form, cookie, timeout, World);

    /// <summary>Sends a GET request. Returns as soon as the headers have arrived, so that the body can be streamed.</summary>
    public Task<HttpResponseMessage> Open(string address, CancellationToken cancelled) =>
        network.SendAsync(ServerRequest.Message(address, null), cancelled);

    static FormUrlEncodedContent Form(IEnumerable<(string Name, object Value)> fields) =>
        new(fields.Select(field => KeyValuePair.Create(field.Name, field.Value.ToString())));

    /// <summary>Signs in. The callback's first argument is true on success, and the second one is a message for the child.</summary>
    /// <param name="opensAccount">Whether to create an account if the name is new.</param>
    public void Login(string username, string password, Action<bool, string> callback, bool opensAccount = false) =>
        Run(SignIn(username, password, callback, opensAccount));

    internal IEnumerator<Wait> SignIn(string username, string password, Action<bool, string> callback, bool opensAccount = false)
    {
        List<(string, object)> fields = [("username", username), ("password", password), ("app_edition", "lite")];
        if (opensAccount) fields.Add(("open_account", 1));
        if (Api.IsEmbedded) fields.Add(("former_id", Users.FormerId(username)));
        var request = Send("login.php", Form(fields), cookie: "", LoginTimeout);
        yield return request;

        var answer = request.Read<LoginResponse>();
        CanOpenAccount = answer is { success: false, can_open_account: true };
        HasRefused = answer is { success: false };
        HasRefusedPassword = answer is { success: false, can_open_account: false } && Refusal().IsMatch(answer.message);
        HasSignedIn = answer is { success: true, data.id: > 0 };
        if (request.Error != "") callback(false, Explain(request.Error));
        else if (answer == null) callback(false, "服务器响应格式错误");
        else if (!answer.success) callback(false, answer.message == "" ? "登录失败" : answer.message);
        else if (answer.data is not { id: > 0 } user) callback(false, "获取用户数据失败");
        else
        {
            Users.SetCurrentUser(user, request.Cookie != "" ? request.Cookie : $"user_session_{user.id}_{TrTimeUtil.GetLocalTime().Ticks}");
            callback(true, "登录成功");
        }
    }

    /// <summary>
    /// Matches messages about a wrong password, but not a server's own errors, such as MySQL's "Access denied (using password: YES)".
    /// </summary>
    [GeneratedRegex(@"密码|(wrong|incorrect|invalid|bad)[^.]*password|password[^.(:]*(wrong|incorrect|invalid|error|match)", RegexOptions.IgnoreCase)]
    private static partial Regex Refusal();

    internal static string Explain(string error) =>
        Explanations.First(line => Regex.IsMatch(error, line.Error, RegexOptions.IgnoreCase)).Message;

    /// <summary>Fetches the child's records since the account was created. The callback is called only if the server responds.</summary>
    public IEnumerator<Wait> GetUserTrainingRecords(Action<List<TrainingRecord>> callback)
    {
        var child = Users.Child!.Value;
        var created = Users.CurrentUser!.GetCreatedTime();
        var today = TrTimeUtil.GetBeijingDate();
        var request = Post("get_training_records.php", RecordsTimeout,
            ("start_date", TrTimeUtil.Day(created.Year > 2019 ? created : today.AddDays(-365))),
            ("end_date", TrTimeUtil.Day(today)));
        yield return request;

        if (request.Read<TrainingRecordsResponse>() is { success: true, data: { } rows })
            callback([.. rows.OfType<ServerTrainingRecord>().Select(row => RecordOf(row, child))]);
    }

    static TrainingRecord RecordOf(ServerTrainingRecord row, int child) => new()
    {
        TrainingDateStr = TrTimeUtil.Day(DateTime.TryParse(row.training_date, CultureInfo.InvariantCulture, out var date)
            ? date
            : TrTimeUtil.GetLocalTime()),
        ProjectName = row.project_name,
        Duration = TrTimeUtil.MinutesOfDay(row.total_minutes),
        UserId = child,
    };
}
