using System.Globalization;

namespace Whale.Frame;

/// <summary>
/// Fetches the training plan from a clinic's server every minute, because the clinic can change it at any time, and many families never
/// close the app. <see cref="TrPanelTrainingManager"/> then uses its daily minutes.
/// </summary>
sealed class ClinicPlanUpdater : Singleton<ClinicPlanUpdater>
{
    /// <summary>Seconds between two requests.</summary>
    const float RequestPeriod = 60;

    const float RequestTimeout = 30;

    /// <summary>
    /// Time between two sign-ins while the server refuses every request. Some servers lock an account after too many sign-ins.
    /// </summary>
    static readonly TimeSpan SignInPeriod = TimeSpan.FromMinutes(30);

    /// <summary>Time at which this class last signed the child in, or null if a request has worked since then.</summary>
    DateTimeOffset? lastSignInTime;

    /// <summary>
    /// Runs only with a clinic's server. At home, parents change the plan in a file. While they edit it, it may be locked or incomplete,
    /// which would close all categories.
    /// </summary>
    protected override void OnStart()
    {
        if (!Api.UsesEmbeddedServer) Run(KeepSettingsCurrent());
    }

    IEnumerator<Wait> KeepSettingsCurrent()
    {
        while (true)
        {
            yield return Wait.RealSeconds(RequestPeriod);
            var isSignedIn = Home.CurrentState == TrGameManager.GameState.Main;
            if (isSignedIn) yield return Wait.For(RefreshPanelSettingsFromServer());
        }
    }

    /// <summary>Fetches the categories' settings from the server. If the request fails, the current settings are kept.</summary>
    IEnumerator<Wait> RefreshPanelSettingsFromServer()
    {
        var childId = Users.ChildId; // This id is unique on this computer, and can differ from the one on the server.
        var idOnServer = Users.CurrentUser!.id.ToString(CultureInfo.InvariantCulture);
        var request = Server.Get($"api/get_panel_settings.php?user_id={idOnServer}", RequestTimeout);
        yield return request;

        var hasOtherChildSignedIn = Users.ChildId != childId;
        if (hasOtherChildSignedIn) yield break;
        if (request.Refusal != null)
        {
            yield return Wait.For(SignInAfterRefusal());
            yield break;
        }
        if (request.Read<PanelSettingsResponse>() is not { success: true, data.panels: { } panels }) yield break;
        lastSignInTime = null;
        UseIfChanged(panels);
    }

    /// <summary>
    /// Signs the child in again, because the session may have expired. This also brings the settings. If the server still refuses, the
    /// account may be suspended, or in use on another computer. The next sign-in then waits for half an hour.
    /// </summary>
    IEnumerator<Wait> SignInAfterRefusal()
    {
        // Unlike the app's own time, the computer's clock also advances while the laptop sleeps.
        var now = World.Clock.GetUtcNow();
        // Duration() makes the difference positive, because the clock may have been set back since then.
        var hasJustSignedIn = lastSignInTime is { } time && (now - time).Duration() < SignInPeriod;
        if (hasJustSignedIn) yield break;
        lastSignInTime = now;
        yield return Home.RenewSignIn();
    }

    /// <summary>
    /// Uses the server's settings if the clinic has changed the plan. Without this check, the main page would fetch all training records
    /// every minute, because it does so after each <see cref="TrPanelTrainingManager.OnPanelSettingsUpdated"/>.
    /// </summary>
    static void UseIfChanged(PanelSetting[] settings)
    {
        var user = Users.CurrentUser!;
        var hasChanged = !PlanIn(settings).SequenceEqual(PlanIn(user.PanelSettings ?? []));
        if (!hasChanged) return;
        user.PanelSettings = settings; // The next start may be offline.
        Users.SaveUserInfo();
        CategoryTime.InitializePanelSettings(settings);
    }

    /// <summary>Returns the part of the settings that the clinic sets. The rest changes whenever the child trains.</summary>
    static IEnumerable<(string PanelKey, int DailyMinutes, string SceneMode, int SceneCount)> PlanIn(PanelSetting?[] settings) =>
        settings.OfType<PanelSetting>().Select(setting => (setting.PanelKey, setting.DailyMinutes, setting.SceneMode, setting.SceneCount));
}
