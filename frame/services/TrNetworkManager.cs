using System.Globalization;
using System.Net;
using System.Text.RegularExpressions;

namespace Whale.Frame;

/// <summary>Sends all requests to the training server. If no server address is set, the embedded server answers them.</summary>
/// <param name="handler">Sends the requests instead of the network or the embedded server.</param>
public sealed partial class TrNetworkManager(HttpMessageHandler? handler) : Singleton<TrNetworkManager>
{
    const float LoginTimeout = 30;
    const float RecordsTimeout = 45;

    /// <summary>
    /// Messages that the child sees when a request fails. The patterns match a status such as 404 or a text from
    /// <see cref="ServerRequest"/>. The first match applies. The last two patterns match any error and an empty one.
    /// </summary>
    static readonly (string ErrorPattern, string Message)[] Explanations =
    [
        ("404|not found", "网络未连接，请检查网络"),
        ("500|internal server error", "服务器内部错误，请联系客服"),
        ("502|bad gateway", "网关错误，请联系客服"),
        ("503|service unavailable", "服务暂时不可用，请联系客服"),
        ("504|gateway timeout", "网关超时，请检查网络连接"),
        ("507", "这台电脑上的账号文件无法读写，请检查磁盘"), // The embedded server can't use its database.
        ("cannot connect|connection refused", "无法连接到服务器，请检查网络"),
        ("timeout|timed out", "网络连接超时，请检查网络"),
        ("network.*unreachable", "网络不可用，请检查网络连接"),
        ("could not resolve", "无法解析服务器地址，请检查网络"),
        // .NET's word for a certificate that has expired or isn't valid yet. A wrong date on this computer has the same effect.
        ("NotTimeValid", "请检查电脑的日期。日期没错？请联系训练机构。"),
        ("ssl|certificate", "安全连接失败，请检查网络设置"),
        ("malformed|invalid url", "请求地址错误，请联系客服"),
        (".", "网络请求失败，请检查网络后重试"),
        ("", "网络请求失败，请稍后重试"),
    ];

    /// <summary>Sends requests over the network or to the embedded server.</summary>
    HttpMessageInvoker sender = null!;

    public TrNetworkManager() : this(null) { }

    /// <summary>The whale's total experience, as the server reported it at the last sign-in. Null if that sign-in failed.</summary>
    internal int? ExperienceAtSignIn { get; private set; }

    /// <summary>Whether the server refused the last sign-in for any reason. False if the server couldn't be reached or failed.</summary>
    public bool HasRefused { get; private set; }

    /// <summary>Whether the server rejected the password at the last sign-in. False if the server couldn't be reached or failed.</summary>
    public bool HasRefusedPassword { get; private set; }

    /// <summary>Whether the last sign-in failed only because the name is new. An account can then be created for it.</summary>
    public bool CanOpenAccount { get; private set; }

    protected override void OnAwake() => sender = new HttpMessageInvoker(handler ?? CreateHandler());

    HttpMessageHandler CreateHandler()
    {
        if (Api.UsesEmbeddedServer) return new TrainingServer(TrainingServer.FileIn(World.Folder), World.Clock, Api.VideoSecret, Log);
        return new ServerConnection();
    }

    protected override void OnDestroy() => sender.Dispose();

    // ---- Requests ----

    /// <summary>Posts a form as the signed-in user.</summary>
    public ServerRequest Post(string path, float timeout, params (string Name, object Value)[] fields)
    {
        var form = Form([("user_id", Users.CurrentUser!.id), .. fields]);
        return Send(path, form, CookieFor(path), timeout);
    }

    /// <summary>Sends a GET request as the signed-in user.</summary>
    public ServerRequest Get(string path, float timeout) => Send(path, form: null, CookieFor(path), timeout);

    ServerRequest Send(string path, HttpContent? form, string cookie, float timeout) =>
        new(sender, Api.GetApiUrl(path), form, cookie, timeout, World);

    /// <summary>Sends a GET request. Returns as soon as the headers have arrived, so that the body can be streamed.</summary>
    public Task<HttpResponseMessage> Open(string address, CancellationToken cancelled) =>
        sender.SendAsync(ServerRequest.Message(address, form: null), cancelled);

    static FormUrlEncodedContent Form(IEnumerable<(string Name, object Value)> fields) =>
        new(fields.Select(field => KeyValuePair.Create(field.Name, field.Value.ToString())));

    /// <summary>
    /// Returns the sign-in cookies for a path, without those that the server has deleted. Servers delete a cookie with a "max-age" of 0 or
    /// with a date in 1970. Ignores all other expiry dates, because this computer's clock may be wrong.
    /// </summary>
    string CookieFor(string path)
    {
        var savedCookies = ExpiresAttribute().Replace(Users.SessionCookie, expiry =>
        {
            var isCookieDeleted = expiry.Value.Contains("1970");
            return isCookieDeleted ? "; max-age=0" : ""; // Means the same as the date, which servers write in several formats.
        });
        // Without "=", the text isn't a cookie. It is sent back as it is.
        if (!savedCookies.Contains('=')) return savedCookies;
        try
        {
            var container = new CookieContainer();
            var signInPage = new Uri(Api.GetApiUrl("login.php")); // The cookies come from this page.
            container.SetCookies(signInPage, savedCookies);
            return container.GetCookieHeader(new Uri(Api.GetApiUrl(path)));
        }
        catch (CookieException)
        {
            // Some servers send invalid attributes, such as another domain, but still expect their cookie.
            return savedCookies.Split(';')[0];
        }
    }

    /// <summary>Matches a cookie's attribute "expires". The date may contain a comma, which also separates cookies.</summary>
    [GeneratedRegex(@";\s*expires\s*=\s*([a-z]+,)?[^,;]*", RegexOptions.IgnoreCase)]
    private static partial Regex ExpiresAttribute();

    internal static string Explain(string error) =>
        Explanations.First(explanation => Regex.IsMatch(error, explanation.ErrorPattern, RegexOptions.IgnoreCase)).Message;

    // ---- Signing in ----

    /// <summary>Signs in. The callback's first argument is true on success, and the second one is a message for the child.</summary>
    /// <param name="opensAccount">Whether to create an account if the name is new.</param>
    public void Login(string username, string password, Action<bool, string> callback, bool opensAccount = false) =>
        Run(SignIn(username, password, callback, opensAccount));

    /// <summary>Does the same as <see cref="Login"/>, as a part of another coroutine.</summary>
    internal IEnumerator<Wait> SignIn(string username, string password, Action<bool, string> callback, bool opensAccount = false)
    {
        List<(string, object)> fields = [("username", username), ("password", password), ("app_edition", "lite")];
        if (opensAccount) fields.Add(("open_account", 1));
        // After the embedded server has lost its database, returning children get their old id again, and with it their data.
        if (Api.UsesEmbeddedServer) fields.Add(("former_id", Users.FormerId(username)));
        var request = Send("login.php", Form(fields), cookie: "", LoginTimeout);
        yield return request;

        var refusal = request.Refusal;
        HasRefused = refusal != null;
        CanOpenAccount = refusal is { can_open_account: true };
        HasRefusedPassword = refusal is { can_open_account: false } && WrongPassword().IsMatch(refusal.message);
        ExperienceAtSignIn = null;

        if (request.Error != "")
        {
            callback(false, Explain(request.Error));
        }
        else if (refusal != null)
        {
            callback(false, refusal.message == "" ? "登录失败" : refusal.message);
        }
        else if (request.Read<LoginResponse>() is not { } response)
        {
            callback(false, "服务器响应格式错误");
        }
        else if (response.data is not { id: > 0 } user)
        {
            callback(false, "获取用户数据失败");
        }
        else
        {
            // If the server has sent no cookie, the app makes one, so that later requests still name the sign-in to which they belong.
            var cookie = request.Cookie != "" ? request.Cookie : $"user_session_{user.id}_{TrTimeUtil.GetLocalTime().Ticks}";
            var replacesOtherChild = Users.CurrentUser is { } lastChild && lastChild.id != user.id;
            if (replacesOtherChild) yield return Wait.For(Uploads.SendBeforeNextChild());
            ExperienceAtSignIn = user.Experience;
            Users.SetCurrentUser(user, cookie);
            callback(true, "登录成功");
        }
    }

    /// <summary>
    /// Matches messages about a wrong password, such as "Invalid username or password" and "The password is incorrect". Between "password"
    /// and a word such as "error" there mustn't be a colon or a bracket, because a server's own errors contain them. An example from MySQL
    /// is "Access denied (using password: YES)".
    /// </summary>
    [GeneratedRegex(@"密码|(wrong|incorrect|invalid|bad)[^.]*password|password[^.(:]*(wrong|incorrect|invalid|error|match)", RegexOptions.IgnoreCase)]
    private static partial Regex WrongPassword();

    // ---- Training records ----

    /// <summary>
    /// Fetches the child's records since the account was created, or of the last year if that date is unknown. The callback is called only
    /// if the server responds.
    /// </summary>
    public IEnumerator<Wait> GetUserTrainingRecords(Action<List<TrainingRecord>> callback)
    {
        var childId = Users.ChildId!.Value;
        var user = Users.CurrentUser!;
        var today = TrTimeUtil.GetBeijingDate();
        var firstDay = user.HasCreatedTime ? user.GetCreatedTime() : today.AddDays(-365);
        var request = Post("get_training_records.php", RecordsTimeout,
            ("start_date", TrTimeUtil.DateText(firstDay)),
            ("end_date", TrTimeUtil.DateText(today)));
        yield return request;

        if (request.Read<TrainingRecordsResponse>() is { success: true, data: { } rows })
        {
            var presentRows = rows.OfType<ServerTrainingRecord>(); // skips null
            callback([.. presentRows.Select(row => RecordOf(row, childId))]);
        }
    }

    static TrainingRecord RecordOf(ServerTrainingRecord row, int childId)
    {
        var hasDate = DateTime.TryParse(row.training_date, CultureInfo.InvariantCulture, out var date);
        return new TrainingRecord
        {
            // A record without a readable date counts for today, so that its minutes aren't missing in the child's total.
            TrainingDateStr = TrTimeUtil.DateText(hasDate ? date : TrTimeUtil.GetLocalTime()),
            ProjectName = row.project_name,
            Duration = TrTimeUtil.ClampDailyMinutes(row.total_minutes),
            UserId = childId,
        };
    }
}
