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
    const string Base = "/admin/api/", CookieName = "session";

    /// <summary>Returns the path of the account database, given the app's data folder.</summary>
    public static string FileIn(string folder) => Path.Combine(folder, "server.db");

    internal TrainingDatabase Database { get; } = new(databaseFile, log);
    readonly Lock databaseLock = new();

    string Today => TrTimeUtil.Day(TrTimeUtil.ToBeijingTime(clock.GetUtcNow()));

    TrainingPlan Plan => TrainingPlan.Read(Path.GetDirectoryName(Path.GetFullPath(databaseFile))!, log);

    protected override Task<HttpResponseMessage> SendAsync(HttpRequestMessage request, CancellationToken cancelled) =>
        Task.Run(() => Send(request, cancelled), cancelled);

    protected override HttpResponseMessage Send(HttpRequestMessage request, CancellationToken cancelled)
    {
        var form = HttpUtility.ParseQueryString(request.Content?.ReadAsStringAsync(cancelled).Result ?? request.RequestUri!.Query);
        var path = request.RequestUri!.AbsolutePath;
        if (path == Base + "didizo/get_video.php") return SendVideo(form);
        try
        {
            lock (databaseLock)
                return path[Base.Length..] switch
                {
                    "login.php" => SignIn(form),
                    "children.php" => Accept(Database.Users),
                    var asked => Answer(asked, form, request),
                };
        }
        catch (Exception error) when (error is SqliteException or IOException or UnauthorizedAccessException)
        {
            log.Error($"[TrainingServer] {error}");
            return new HttpResponseMessage(HttpStatusCode.InsufficientStorage);
        }
    }

    protected override void Dispose(bool disposing)
    {
        if (disposing) lock (databaseLock) Database.Dispose();
        base.Dispose(disposing);
    }

    HttpResponseMessage SignIn(NameValueCollection form)
    {
        var (name, password) = ((form["username"] ?? "").Trim(), form["password"] ?? "");
        if (name == "") return Reply(new ApiResponse { message = "请输入账号" });
        var (known, formerId) = (Database.FindUser(name), Number(form["former_id"]));
        if (known == null && formerId == 0 && form["open_account"] == null)
            return Reply(new LoginResponse { can_open_account = true });
        var user = known ?? Database.AddUser(name, Password.Hash(password), TrTimeUtil.ToBeijingTime(clock.GetUtcNow()), formerId);
        if (!Password.Fits(password, user.Password)) return Reply(new ApiResponse { message = "密码不对，再试一次吧" });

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
        response.Headers.Add("Set-Cookie", $"{CookieName}={Database.OpenSession(user.Id)}; path=/; secure; httponly");
        return response;
    }

    HttpResponseMessage Answer(string path, NameValueCollection form, HttpRequestMessage request)
    {
        var cookie = request.Headers.TryGetValues("Cookie", out var cookies) ? string.Join(';', cookies) : "";
        var session = cookie.Split(';', StringSplitOptions.TrimEntries).FirstOrDefault(part => part.StartsWith(CookieName + "="));
        var user = session == null ? null : Database.FindSession(session[(CookieName.Length + 1)..]);
        if (user == null || form["user_id"] != user.Value.ToString(CultureInfo.InvariantCulture))
            return Reply(new ApiResponse { message = "请重新登录" });

        return path switch
        {
            "get_training_records.php" => Accept(Database.GetTrainings(user.Value, form["start_date"] ?? "", form["end_date"] ?? "")),
            "update_training.php" => AddTraining(user.Value, form),
            "get_user_growth.php" => Accept(GrowthData.Of(Database.GetExperience(user.Value))),
            "update_growth.php" => UpdateGrowth(user.Value, form),
            "api/get_panel_settings.php" => Accept(new PanelSettingsData { user_id = user.Value, today = Today, panels = PanelsOf(user.Value, Plan) }),
            "api/update_panel_usage.php" => AddPanelUsage(user.Value, form),
            _ => new HttpResponseMessage(HttpStatusCode.NotFound),
        };
    }

    HttpResponseMessage SendVideo(NameValueCollection form)
    {
        if (!VideoToken.IsValid(form["token"] ?? "", form["id"] ?? "", clock.GetUtcNow().ToUnixTimeSeconds(), videoSecret))
            return new HttpResponseMessage(HttpStatusCode.Forbidden);
        return Stories.All.TryGetValue(form["file"] ?? "", out var story)
            ? new HttpResponseMessage { Content = WhileDrawn(story.Film) }
            : new HttpResponseMessage(HttpStatusCode.NotFound);
    }

    /// <summary>Streams a film while it is still being rendered, until it is complete or the client stops reading.</summary>
    static StreamContent WhileDrawn(DrawnFilm film)
    {
        var pipe = new Pipe();
        Task.Run(async () =>
        {
            Exception? fault = null;
            try
            {
                foreach (var piece in film.Pieces())
                    if ((await pipe.Writer.WriteAsync(piece)).IsCompleted) break;
            }
            catch (Exception error)
            {
                fault = error;
            }
            await pipe.Writer.CompleteAsync(fault); // passes the error on to the reader
        });
        return new StreamContent(pipe.Reader.AsStream()) { Headers = { ContentLength = film.Length } };
    }

    HttpResponseMessage AddTraining(int user, NameValueCollection form)
    {
        Database.AddTraining(user, form["request_id"], new TrainingRecord
        {
            TrainingDateStr = form["training_date"] ?? Today,
            ProjectName = form["project_name"] ?? "",
            TrainingType = form["training_type"] ?? "",
            Duration = Number(form["total_minutes"]),
        });
        return Accept();
    }

    HttpResponseMessage AddPanelUsage(int user, NameValueCollection form)
    {
        Database.AddPanelUsage(user, form["request_id"], form["panel_key"] ?? "", form["usage_date"] ?? Today, Number(form["add_minutes"]));
        return Accept();
    }

    /// <summary>
    /// Handles three requests, which have different fields: store the whale's experience, check whether a reward was given, and record a
    /// reward.
    /// </summary>
    HttpResponseMessage UpdateGrowth(int user, NameValueCollection form)
    {
        var reward = form["reward_type"] ?? "";
        if (form["check_date"] is { } asked)
            return Accept(new RewardCheckData { hasReceived = Database.HasReward(user, reward, asked), rewardType = reward, checkDate = asked });
        if (form["reward_date"] is { } given) Database.AddReward(user, reward, given);
        else Database.SetExperience(user, Number(form["experience"]));
        return Accept(GrowthData.Of(Database.GetExperience(user)));
    }

    PanelSetting[] PanelsOf(int user, TrainingPlan plan) =>
        [.. TrainingCategory.All.Select(category => plan.Of(category, Database.GetPanelUsage(user, category.PanelKey, Today)))];

    static int Number(string? text) => int.TryParse(text, CultureInfo.InvariantCulture, out var number) ? number : 0;

    static HttpResponseMessage Accept(object? data = null) => Reply(new DataResponse { success = true, data = data });

    sealed class DataResponse : ApiResponse
    {
        public object? data;
    }

    static HttpResponseMessage Reply<T>(T answer) => new() { Content = new StringContent(Json.Write(answer)) };
}
