using System.Collections.Specialized;
using System.Globalization;
using System.IO.Pipelines;
using System.Net;
using System.Web;
using Microsoft.Data.Sqlite;
using Whale.Engine.Storage;

namespace Whale.Frame;

/// <summary>
/// A training server that runs inside the app and needs no network. The app uses it if no server address is set. An unknown user name may
/// be a typing mistake, so the server creates an account only if the request asks for one.
/// </summary>
public sealed class TrainingServer(string databaseFile, TimeProvider clock, string videoSecret, Log log) : HttpMessageHandler
{
    /// <summary>
    /// All requests have this folder in their address. Some addresses contain "api/" a second time, as on other servers: docs/frame.md
    /// lists the paths.
    /// </summary>
    const string Base = "/admin/api/";

    /// <summary>Name of the cookie that contains the session token.</summary>
    const string CookieName = "session";

    /// <summary>Held while a request uses <see cref="Database"/>, because requests run on background threads.</summary>
    readonly Lock databaseLock = new();

    internal TrainingDatabase Database { get; } = new(databaseFile, log);

    DateTime BeijingTime => TrTimeUtil.ToBeijingTime(clock.GetUtcNow());
    string Today => TrTimeUtil.DateText(BeijingTime);

    /// <summary>The parents' training plan. Each use reads the file again.</summary>
    TrainingPlan Plan
    {
        get
        {
            var folder = Path.GetDirectoryName(Path.GetFullPath(databaseFile))!;
            return TrainingPlan.Read(folder, log);
        }
    }

    /// <summary>Returns the path of the account database, given the app's data folder.</summary>
    public static string FileIn(string folder) => Path.Combine(folder, "server.db");

    protected override void Dispose(bool disposing)
    {
        if (disposing)
        {
            lock (databaseLock) Database.Dispose();
        }
        base.Dispose(disposing);
    }

    protected override Task<HttpResponseMessage> SendAsync(HttpRequestMessage request, CancellationToken cancelled) =>
        Task.Run(() => Send(request, cancelled), cancelled);

    protected override HttpResponseMessage Send(HttpRequestMessage request, CancellationToken cancelled)
    {
        // A GET request has no content. Its fields are in the address.
        var fields = request.Content?.ReadAsStringAsync(cancelled).Result ?? request.RequestUri!.Query;
        var form = HttpUtility.ParseQueryString(fields);
        var path = request.RequestUri!.AbsolutePath[Base.Length..];
        // Videos need no database, so they can be sent while another request uses it.
        if (path == "didizo/get_video.php") return SendVideo(form);
        try
        {
            lock (databaseLock) return Answer(path, form, request);
        }
        catch (Exception error) when (error is SqliteException or IOException or UnauthorizedAccessException)
        {
            log.Error($"[TrainingServer] {error}");
            // For this status, the app asks the family to check the disk.
            return new HttpResponseMessage(HttpStatusCode.InsufficientStorage);
        }
    }

    HttpResponseMessage Answer(string path, NameValueCollection form, HttpRequestMessage request)
    {
        // These two requests need no session.
        if (path == "login.php") return SignIn(form);
        if (path == "children.php") return Success(Database.GetUsers());

        var sessionUser = FindSessionUser(request);
        var isSignedIn = sessionUser != null && form["user_id"] == sessionUser.Value.ToString(CultureInfo.InvariantCulture);
        if (!isSignedIn) return Reply(new ApiResponse { message = "请重新登录" });

        var user = sessionUser!.Value;
        return path switch
        {
            "get_training_records.php" => Success(Database.GetTrainings(user, form["start_date"] ?? "", form["end_date"] ?? "")),
            "update_training.php" => AddTraining(user, form),
            "get_user_growth.php" => Success(GrowthData.Of(Database.GetExperience(user))),
            "update_growth.php" => UpdateGrowth(user, form),
            "api/get_panel_settings.php" => Success(new PanelSettingsData { user_id = user, today = Today, panels = PanelsOf(user, Plan) }),
            "api/update_panel_usage.php" => AddPanelUsage(user, form),
            _ => new HttpResponseMessage(HttpStatusCode.NotFound),
        };
    }

    // ---- Accounts ----

    HttpResponseMessage SignIn(NameValueCollection form)
    {
        var name = (form["username"] ?? "").Trim();
        var password = form["password"] ?? "";
        if (name == "") return Reply(new ApiResponse { message = "请输入账号" });

        // The app remembers the ids of its children. If it sends one, the child had an account before this database was lost, so the name
        // isn't a typing mistake.
        var formerId = Number(form["former_id"]);
        var mayOpenAccount = formerId != 0 || form["open_account"] != null;
        // In older versions, a name could have the wide letters of a Chinese keyboard, which can't be typed any more.
        var knownUser = Database.FindUser(name, formerId) ?? Database.FindUser(InWideLetters(name), formerId);
        if (knownUser == null && !mayOpenAccount) return Reply(new Refusal { can_open_account = true });

        var user = knownUser ?? Database.AddUser(name, Password.Hash(password), BeijingTime, formerId);
        var isPasswordRight = SpellingsOf(password).Any(spelling => Password.Fits(spelling, user.Password));
        if (!isPasswordRight) return Reply(new ApiResponse { message = "密码不对。忘了？请大人点“联系客服”。" });

        var plan = Plan;
        var response = Reply(new LoginResponse
        {
            success = true,
            message = "登录成功",
            data = new UserData
            {
                id = user.Id,
                Username = name,
                CreatedAtStr = user.Created,
                Experience = user.Experience,
                Level = GrowthData.Of(user.Experience).level,
                DailyTrainingMinutes = plan.DailyMinutes,
                PanelSettings = PanelsOf(user.Id, plan),
            },
        });
        var token = Database.OpenSession(user.Id);
        response.Headers.Add("Set-Cookie", $"{CookieName}={token}; path=/; secure; httponly");
        return response;
    }

    /// <summary>Returns the text with wide letters and digits, such as "ａ" for "a".</summary>
    static string InWideLetters(string text) => string.Concat(text.Select(ToWideCharacter));

    static char ToWideCharacter(char character)
    {
        const int offsetOfWideCharacters = 'ａ' - 'a';
        return char.IsAsciiLetterOrDigit(character) ? (char)(character + offsetOfWideCharacters) : character;
    }

    /// <summary>
    /// Returns the password as it was typed, and as the family may have chosen it without noticing the difference: with Caps Lock, or with a
    /// space behind it, because the space bar ends each word in Pinyin.
    /// </summary>
    static IEnumerable<string> SpellingsOf(string password)
    {
        var word = password.TrimEnd();
        string[] spellings = [password, word, word + " "];
        return spellings.Concat(spellings.Select(SwapCapitals)).Distinct();
    }

    static string SwapCapitals(string text) => string.Concat(text.Select(SwapCapital));

    static char SwapCapital(char letter) => char.IsUpper(letter) ? char.ToLowerInvariant(letter) : char.ToUpperInvariant(letter);

    /// <summary>Returns the id of the user to whom the request's session cookie belongs, or null.</summary>
    int? FindSessionUser(HttpRequestMessage request)
    {
        if (!request.Headers.TryGetValues("Cookie", out var headers)) return null;
        const string beginning = CookieName + "=";
        var cookies = string.Join(';', headers).Split(';', StringSplitOptions.TrimEntries);
        var session = cookies.FirstOrDefault(cookie => cookie.StartsWith(beginning));
        return session == null ? null : Database.FindSession(session[beginning.Length..]);
    }

    // ---- Videos ----

    HttpResponseMessage SendVideo(NameValueCollection form)
    {
        var now = clock.GetUtcNow().ToUnixTimeSeconds();
        var isAllowed = VideoToken.IsValid(form["token"] ?? "", form["id"] ?? "", now, videoSecret);
        if (!isAllowed) return new HttpResponseMessage(HttpStatusCode.Forbidden);
        return Stories.All.TryGetValue(form["file"] ?? "", out var story)
            ? new HttpResponseMessage { Content = StreamWhileRendering(story.Film) }
            : new HttpResponseMessage(HttpStatusCode.NotFound);
    }

    /// <summary>Streams a film while it is still being rendered, until it is complete or the client stops reading.</summary>
    static StreamContent StreamWhileRendering(DrawnFilm film)
    {
        var pipe = new Pipe();
        Task.Run(async () =>
        {
            Exception? fault = null;
            try
            {
                foreach (var piece in film.Pieces())
                {
                    var written = await pipe.Writer.WriteAsync(piece);
                    var hasReaderStopped = written.IsCompleted;
                    if (hasReaderStopped) break;
                }
            }
            catch (Exception error)
            {
                fault = error;
            }
            await pipe.Writer.CompleteAsync(fault); // passes the error on to the reader
        });
        var bytes = film.Length; // This size is known before the film is rendered, because all its frames have the same size.
        return new StreamContent(pipe.Reader.AsStream()) { Headers = { ContentLength = bytes } };
    }

    // ---- Training time and rewards ----

    HttpResponseMessage AddTraining(int user, NameValueCollection form)
    {
        var record = new TrainingRecord
        {
            TrainingDateStr = form["training_date"] ?? Today,
            ProjectName = form["project_name"] ?? "",
            TrainingType = form["training_type"] ?? "",
            Duration = Number(form["total_minutes"]),
        };
        Database.AddTraining(user, form["request_id"], record);
        return Success();
    }

    HttpResponseMessage AddPanelUsage(int user, NameValueCollection form)
    {
        var panel = form["panel_key"] ?? "";
        var day = form["usage_date"] ?? Today;
        Database.AddPanelUsage(user, form["request_id"], panel, day, Number(form["add_minutes"]));
        return Success();
    }

    /// <summary>
    /// Handles three requests, which have different fields: store the whale's experience, check whether a reward was given, and record a
    /// reward.
    /// </summary>
    HttpResponseMessage UpdateGrowth(int user, NameValueCollection form)
    {
        var rewardType = form["reward_type"] ?? "";
        if (form["check_date"] is { } checkDate)
        {
            var hasReceived = Database.HasReward(user, rewardType, checkDate);
            return Success(new RewardCheckData { hasReceived = hasReceived, rewardType = rewardType, checkDate = checkDate });
        }

        if (form["reward_date"] is { } rewardDate) Database.AddReward(user, rewardType, rewardDate);
        else Database.SetExperience(user, Number(form["experience"]));
        return Success(GrowthData.Of(Database.GetExperience(user)));
    }

    PanelSetting[] PanelsOf(int user, TrainingPlan plan)
    {
        var today = Today;
        return [.. TrainingCategory.All.Select(SettingFor)];

        PanelSetting SettingFor(TrainingCategory category)
        {
            var usedMinutes = Database.GetPanelUsage(user, category.PanelKey, today);
            return plan.SettingFor(category, usedMinutes);
        }
    }

    // ---- Fields and responses ----

    /// <summary>Returns the number in a field, or 0 if it is missing or isn't a number.</summary>
    static int Number(string? text) => int.TryParse(text, CultureInfo.InvariantCulture, out var number) ? number : 0;

    /// <summary>Creates the response to a request that has succeeded.</summary>
    static HttpResponseMessage Success(object? data = null) => Reply(new DataResponse { success = true, data = data });

    sealed class DataResponse : ApiResponse
    {
        public object? data;
    }

    static HttpResponseMessage Reply<T>(T answer) => new() { Content = new StringContent(Json.Write(answer)) };
}
