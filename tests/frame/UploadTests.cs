using System.Diagnostics;
using System.Web;

namespace Whale.Tests.Frame;

/// <summary>Tests that each training reaches the server once, even if the network or the server fails for some time.</summary>
public sealed class UploadTests : IDisposable
{
    const string TrainingPath = "update_training.php";
    const string CategoryPath = "api/update_panel_usage.php";

    readonly TestComputer computer = new();

    public UploadTests()
    {
        computer.SignIn();
        computer.WaitForUploads();
    }

    public void Dispose() => computer.Dispose();

    /// <summary>Returns the ids of all uploads to this path. A repeated upload has the same id again.</summary>
    List<string?> UploadIds(string path)
    {
        var uploads = computer.Network.Sent.Where(request => request.Path == path);
        return [.. uploads.Select(upload => HttpUtility.ParseQueryString(upload.Fields)["request_id"])];
    }

    [Theory]
    [InlineData("the network is down")]
    [InlineData("responses get lost")]
    [InlineData("the server refuses")]
    public void A_failed_upload_arrives_later_and_counts_once(string trouble)
    {
        computer.Network.IsDown = trouble == "the network is down";
        computer.Network.LosesResponse = _ => trouble == "responses get lost";
        if (trouble == "the server refuses") computer.Network.Fake("""{"success":false}""");
        computer.Train(3);
        computer.WaitForUploads();
        computer.Restart();
        computer.WaitForUploads();
        Assert.Contains(computer.Uploads.GetPendingSyncs(), upload => upload.Type == "training");
        const int starts = 2;
        const int maxAttemptsPerStart = 4; // three failures in a row, and one more if the app has to sign the child in again
        Assert.InRange(UploadIds(TrainingPath).Count, starts, starts * maxAttemptsPerStart);

        computer.Network.IsDown = false;
        computer.Network.LosesResponse = _ => false;
        computer.Network.StopFaking();
        computer.Restart();
        computer.WaitForUploads();
        Assert.Equal([(TestComputer.DefaultGame, 3)], computer.RecordsOnServer);
        Assert.Empty(computer.Uploads.GetPendingSyncs());
        Assert.Single(UploadIds(TrainingPath).Distinct());
    }

    [Fact]
    public void A_failed_upload_is_repeated_within_half_an_hour_if_the_app_stays_open()
    {
        computer.Network.Fake("""{"success":false}""");
        computer.Train(3);
        computer.WaitForUploads();
        computer.Network.StopFaking();
        computer.Wait(30 * 60);
        Assert.Equal([(TestComputer.DefaultGame, 3)], computer.RecordsOnServer);
    }

    /// <summary>The app can't save that the training is recorded, so each start records it again.</summary>
    [Fact]
    public void A_training_counts_once_even_if_the_disk_was_full_at_its_end()
    {
        JoinClinicAndPlay(minutes: 2);
        // The app can't write the file, because a folder has its name.
        var settingsFile = Path.Combine(computer.World.Folder, "settings");
        var movedFile = settingsFile + ".moved";
        File.Move(settingsFile, movedFile);
        Directory.CreateDirectory(settingsFile);
        computer.World.ShutDown();

        Directory.Delete(settingsFile);
        File.Move(movedFile, settingsFile);
        computer.Restart();
        computer.WaitForUploads();
        Assert.Equal([(TestComputer.DefaultGame, 2)], computer.RecordsOnServer);
        Assert.Equal(2, computer.Network.Database.GetPanelUsage(computer.ChildIdOnServer, "litishi", "2026-06-01"));
    }

    /// <summary>Servers confirm the minutes of a category in many ways, even with an empty text.</summary>
    [Theory]
    [InlineData("ok")]
    [InlineData("")]
    [InlineData("1")]
    [InlineData("更新成功")]
    [InlineData("""{"message":"saved"}""")]
    [InlineData("""{"success":1}""")]
    public void The_minutes_of_a_category_are_sent_once_if_the_server_accepts_them(string response)
    {
        computer.Network.Fake(CategoryPath, response);
        computer.TrainInCategory("litishi", seconds: 130);
        computer.WaitForUploads();
        Assert.Single(UploadIds(CategoryPath));
    }

    [Theory]
    [InlineData("""{"success":false}""")]
    [InlineData("""{"success":0}""")]
    [InlineData("""{"success":"0"}""")]
    [InlineData("<html>Please sign in to this network</html>")]
    public void The_minutes_of_a_category_are_sent_again_if_they_havent_arrived(string response)
    {
        computer.Network.Fake(CategoryPath, response);
        computer.TrainInCategory("litishi", seconds: 130);
        computer.WaitForUploads();
        Assert.True(UploadIds(CategoryPath).Count > 1);
    }

    [Fact]
    public void Waiting_uploads_are_sent_gradually()
    {
        const int games = 12;
        computer.Network.IsDown = true;
        for (var game = 1; game <= games; game++) computer.Train(minutes: 1, $"第{game}个");
        computer.Network.IsDown = false;
        computer.Restart();

        // The app sends a training at most every three seconds.
        computer.Wait(20);
        Assert.InRange(computer.RecordsOnServer.Count, 3, 7);
        computer.Wait(40);
        Assert.Equal(games, computer.RecordsOnServer.Count);
    }

    [Fact]
    public void A_damaged_upload_doesnt_block_the_others()
    {
        const string damagedData = "not JSON";
        computer.Uploads.SavePendingSync("training", damagedData, computer.ChildIdOnServer);
        computer.Train(minutes: 1);
        computer.WaitForUploads();
        Assert.Equal([(TestComputer.DefaultGame, 1)], computer.RecordsOnServer);
        var remainingUpload = Assert.Single(computer.Uploads.GetPendingSyncs());
        Assert.Equal(damagedData, remainingUpload.Data);
    }

    [Fact]
    public void An_expired_session_is_renewed_with_the_saved_password()
    {
        var log = new List<string>();
        computer.World.Log.Written += entry => log.Add(entry.Text);
        computer.SignInAndSavePassword();
        computer.ExpireSession();
        computer.Train(2);
        computer.WaitForUploads();
        Assert.Equal([(TestComputer.DefaultGame, 2)], computer.RecordsOnServer);
        Assert.Empty(computer.Uploads.GetPendingSyncs());
        Assert.DoesNotContain(log, line => line.Contains("同步失败"));
    }

    /// <summary>Some schools restore all files of their computers each night, so an upload at the next start would come too late.</summary>
    [Theory]
    [InlineData("")]
    [InlineData("the session has expired")]
    public void Minutes_reach_a_clinics_server_when_the_window_is_closed_in_a_game(string difficulty)
    {
        JoinClinicAndPlay(minutes: 2);
        if (difficulty == "the session has expired") computer.ExpireSession();
        computer.World.ShutDown();
        Assert.Equal([(TestComputer.DefaultGame, 2)], computer.RecordsOnServer);
        Assert.Equal(2, computer.Network.Database.GetPanelUsage(computer.ChildIdOnServer, "litishi", "2026-06-01"));
    }

    [Theory]
    [InlineData("requests fail", 20)]
    [InlineData("requests stay unanswered", 20)]
    [InlineData("requests stay unanswered", 0)]
    public void Minutes_reach_a_clinics_server_when_the_window_is_closed_even_if_the_Wi_Fi_failed_at_the_end_of_the_game(
        string trouble, double secondsUntilClosed)
    {
        JoinClinicAndPlay(minutes: 2);
        BreakWiFi(trouble);
        computer.Open("MainScene");
        computer.Wait(secondsUntilClosed);
        RepairWiFi();
        computer.World.ShutDown();
        Assert.Equal([(TestComputer.DefaultGame, 2)], computer.RecordsOnServer);
    }

    [Theory]
    [InlineData("requests fail")]
    [InlineData("requests stay unanswered")]
    public void Minutes_reach_a_clinics_server_before_the_next_child_signs_in_even_if_the_Wi_Fi_failed_when_the_window_was_closed(string trouble)
    {
        JoinClinicAndPlay(minutes: 2);
        var lastChild = computer.ChildIdOnServer;
        BreakWiFi(trouble);
        computer.World.ShutDown();
        computer.Restart();
        computer.WaitForUploads();
        Assert.Empty(computer.RecordsOnServer);

        RepairWiFi();
        computer.SignIn("小红", "flower");
        Assert.NotEqual(lastChild, computer.ChildIdOnServer);
        Assert.Empty(computer.RecordsOnServer);
        var recordOfLastChild = Assert.Single(computer.Network.Database.GetAllTrainings(lastChild));
        Assert.Equal(2, recordOfLastChild.total_minutes);
        Assert.Equal(2, computer.Network.Database.GetPanelUsage(lastChild, "litishi", "2026-06-01"));
    }

    [Fact]
    public void When_the_window_is_closed_the_minutes_are_sent_before_the_whales_growth()
    {
        JoinClinicAndPlay(minutes: 2);
        computer.Uploads.SavePendingSync("growth", data: "", computer.Users.ChildId!.Value);
        computer.World.ShutDown();
        Assert.Equal("update_growth.php", computer.Network.Sent[^1].Path);
    }

    [Theory]
    [InlineData("the network is down", 0, 4)]
    [InlineData("the server refuses", 0, 4)]
    [InlineData("the server doesn't answer", 3, 5)]
    public void The_app_ends_soon_even_if_its_last_uploads_fail(string trouble, int minSeconds, int maxSeconds)
    {
        JoinClinicAndPlay(minutes: 2);
        computer.Network.IsDown = trouble == "the network is down";
        computer.Network.IsSilent = trouble == "the server doesn't answer";
        if (trouble == "the server refuses") computer.Network.Fake("""{"success":false}""");
        var stopwatch = Stopwatch.StartNew();
        computer.World.ShutDown();
        Assert.InRange(stopwatch.Elapsed.TotalSeconds, minSeconds, maxSeconds);

        computer.Network.IsDown = false;
        computer.Network.IsSilent = false;
        computer.Network.StopFaking();
        computer.Restart();
        computer.WaitForUploads();
        Assert.Equal([(TestComputer.DefaultGame, 2)], computer.RecordsOnServer);
    }

    [Fact]
    public void Closing_the_window_doesnt_repeat_an_upload_whose_response_is_on_its_way()
    {
        JoinClinicAndPlay(minutes: 2);
        computer.Network.ResponseDelay = TimeSpan.FromSeconds(0.4);
        computer.Open("MainScene");
        computer.Wait(0.1f);
        computer.World.ShutDown();
        Assert.Single(UploadIds(TrainingPath));
        Assert.Single(UploadIds(CategoryPath));
    }

    [Fact]
    public void Minutes_reach_a_clinics_server_even_if_the_third_attempt_is_about_to_fail_when_the_window_is_closed()
    {
        JoinClinicAndPlay(minutes: 2);
        computer.Network.IsDown = true;
        computer.Open("MainScene");
        computer.Network.ResponseDelay = TimeSpan.FromSeconds(0.4);
        while (UploadIds(TrainingPath).Count + UploadIds(CategoryPath).Count < 3) computer.Wait(0.1);
        RepairWiFi(); // too late for the third attempt
        computer.World.ShutDown();
        Assert.Equal([(TestComputer.DefaultGame, 2)], computer.RecordsOnServer);
    }

    /// <summary>When a whole class closes the app at the same moment, the server may be too busy for a moment.</summary>
    [Theory]
    [InlineData("requests fail")]
    [InlineData("the server is busy")]
    public void Minutes_reach_a_clinics_server_even_if_it_is_unreachable_for_a_moment_when_the_app_closes(string trouble)
    {
        JoinClinicAndPlay(minutes: 2);
        computer.Network.IsDown = trouble == "requests fail";
        if (trouble == "the server is busy") computer.Network.Fake("<html>503 Service Unavailable</html>");
        // A thread of its own, because the thread pool may be busy with other tests.
        var recovery = new Thread(() =>
        {
            Thread.Sleep(500);
            RepairWiFi();
            computer.Network.StopFaking();
        });
        recovery.Start();
        computer.World.ShutDown();
        recovery.Join();
        Assert.Equal([(TestComputer.DefaultGame, 2)], computer.RecordsOnServer);
        Assert.Equal(2, computer.Network.Database.GetPanelUsage(computer.ChildIdOnServer, "litishi", "2026-06-01"));
    }

    void BreakWiFi(string trouble)
    {
        computer.Network.IsDown = trouble == "requests fail";
        computer.Network.IsSilent = trouble == "requests stay unanswered";
    }

    void RepairWiFi()
    {
        computer.Network.IsDown = false;
        computer.Network.IsSilent = false;
    }

    void JoinClinicAndPlay(int minutes)
    {
        computer.MoveToServer("clinic.example.org");
        computer.SignInAndSavePassword();
        computer.WaitForUploads();
        computer.BeginGameInCategory("litishi");
        computer.Wait(minutes * 60 + 5);
    }

    /// <summary>A server's message may contain the child's password, and families send the log to others.</summary>
    [Fact]
    public void Server_messages_are_kept_out_of_the_log()
    {
        var log = new List<string>();
        computer.World.Log.Written += entry => log.Add(entry.Text);
        computer.Network.Fake("""{"success":false,"message":"secret is wrong"}""");
        computer.Train(2);
        computer.WaitForUploads();
        Assert.Contains(log, line => line.Contains("同步失败")); // The failed upload itself is in the log.
        Assert.DoesNotContain(log, line => line.Contains("secret"));
    }
}
