namespace Whale.Frame;

/// <summary>
/// Starts the host app, not a game: creates the app's services, and shows the login view or the main view each time "MainScene" loads. It
/// is created first, and lives as long as the app.
/// </summary>
public sealed class TrGameManager : Singleton<TrGameManager>
{
    /// <summary>Name of the login view, a node at the top of "MainScene".</summary>
    public const string LoginView = "LoginView";

    /// <summary>Name of the main view, a node at the top of "MainScene".</summary>
    public const string MainView = "MainView";

    const string ConsentSetting = "PrivacyPolicyConsented";

    /// <summary>Setting that stores the address of the server that the accepted privacy policy names.</summary>
    const string ConsentServerSetting = "PrivacyPolicyServer";

    /// <summary>
    /// Setting that is 1 if the child has opened a game since the last start. The next start then skips the login page, unless the computer
    /// is shared. The exit button deletes this setting, so that another child can sign in.
    /// </summary>
    const string ReturningSetting = "IsReturningFlag";

    const float MaintenancePeriod = 30 * 60;

    /// <summary>Seconds from the child's arrival on the main screen to the check whether a reward for training is due.</summary>
    const float TrainingRewardDelay = 2;

    /// <summary>Seconds between two checks whether the day's reward for signing in is due.</summary>
    const float LoginRewardPeriod = 2;

    /// <summary>Seconds from the return of the network to the first upload.</summary>
    const float ReconnectDelay = 5;

    /// <summary>The latest renewal of the sign-in. It may still be running.</summary>
    Coroutine? renewal;

    public enum GameState { Login, Main }

    public GameState CurrentState { get; private set; }

    /// <summary>
    /// Whether the server has rejected the saved password. The login page then explains why the child must sign in again.
    /// </summary>
    public bool HasToSignInAgain { get; private set; }

    /// <summary>Whether the user has accepted the privacy policy. After a change of the server, they have to accept the new one.</summary>
    public bool HasUserConsentedPrivacy
    {
        get
        {
            var acceptedServer = World.AppSettings.GetText(ConsentServerSetting);
            return HasAcceptedAnyPolicy && acceptedServer == Api.Address;
        }
    }

    /// <summary>Whether the user has accepted the privacy policy of this server or an earlier one.</summary>
    bool HasAcceptedAnyPolicy => World.AppSettings.GetInt(ConsentSetting) == 1;

    // ---- Start ----

    protected override void OnAwake()
    {
        Node.KeepForever();
        MakeServices();
        StoreServerOfOldConsent();
        var wasInGame = World.AppSettings.GetInt(ReturningSetting) == 1;
        // On a shared computer, a sibling who opens the app would train the wrong eye, and the last child would get the minutes.
        var staysSignedIn = wasInGame && !Users.IsComputerShared;
        if (staysSignedIn && Users.CurrentUser != null) CurrentState = GameState.Main;
        ShowLoginAtNextStart(); // until the child opens a game again
        ShowView();
        // Deletes temporary files only if the family has accepted the privacy policy. At the very first start, OnPrivacyConsentGranted does
        // this later.
        if (HasUserConsentedPrivacy) TrAndroidStorage.CleanTempFiles();
    }

    /// <summary>Creates the services in this order, because a service may use those before it.</summary>
    static void MakeServices()
    {
        MakeIfMissing<TrAPIConfig>();
        MakeIfMissing<TrNetworkManager>();
        MakeIfMissing<TrUserManager>();
        MakeIfMissing<TrOfflineManager>();
        MakeIfMissing<TrTrainingManager>();
        MakeIfMissing<TrPanelTrainingManager>();
        MakeIfMissing<ClinicPlanUpdater>();
        MakeIfMissing<TrGrowthManager>();
    }

    /// <summary>
    /// Completes a consent from an older version, which didn't store the server that the privacy policy named. Assumes the first server, so
    /// that the user is asked again after a change of the server.
    /// </summary>
    void StoreServerOfOldConsent()
    {
        var isServerKnown = World.AppSettings.Has(ConsentServerSetting);
        if (!HasAcceptedAnyPolicy || isServerKnown) return;
        World.AppSettings.Set(ConsentServerSetting, World.AppSettings.GetText(TrUserManager.FirstServerSetting));
    }

    protected override void OnStart()
    {
        Api.OnNetworkStatusChanged += isConnected =>
        {
            if (isConnected) Run(SendWaitingUploads());
        };
        Run(Maintain());
        // Sets the daily minutes of a child whose sign-in was saved. After a new sign-in, TrUserManager does this.
        if (Users.CurrentUser is { } user) CategoryTime.InitializePanelSettings(user.PanelSettings ?? []);
        if (CurrentState == GameState.Main) Run(Resume());
    }

    static IEnumerator<Wait> SendWaitingUploads()
    {
        yield return Wait.RealSeconds(ReconnectDelay);
        Uploads.StartSmartSync();
    }

    static IEnumerator<Wait> Maintain()
    {
        while (true)
        {
            Training.CleanOldRecords();
            yield return Wait.RealSeconds(MaintenancePeriod);
            Uploads.StartSmartSync();
        }
    }

    /// <summary>Welcomes a child who is still signed in from the last start.</summary>
    IEnumerator<Wait> Resume()
    {
        yield return RenewSignIn();
        // The server may have rejected the password. The login view is then open.
        if (CurrentState == GameState.Main) Welcome();
    }

    /// <summary>Signs the child in with the saved password, because the session may have expired.</summary>
    internal Coroutine RenewSignIn()
    {
        var isRunning = renewal is { IsDone: false };
        if (!isRunning) renewal = Run(SignInWithSavedPassword());
        return renewal!;
    }

    IEnumerator<Wait> SignInWithSavedPassword()
    {
        if (CurrentState != GameState.Main || TrUserPrefs.GetLoginInfo() is not { } login) yield break;
        yield return Wait.For(Server.SignIn(login.username, login.password, callback: (_, _) => { }));
        if (Server.HasRefusedPassword) AskToSignInAgain();
    }

    /// <summary>Returns to the login page. If a game is open, the child can finish it first.</summary>
    void AskToSignInAgain()
    {
        CurrentState = GameState.Login;
        HasToSignInAgain = true;
        if (World.SceneName == "MainScene") World.Reload();
    }

    // ---- Views ----

    protected override void OnSceneLoaded(string scene)
    {
        var isGameOpen = scene != "MainScene";
        if (isGameOpen) SkipLoginAtNextStart();
        else ShowView();
    }

    /// <summary>Lets the child continue at the next start without signing in, unless they close the app with its exit button.</summary>
    void SkipLoginAtNextStart()
    {
        World.AppSettings.Set(ReturningSetting, 1);
        World.AppSettings.Save();
    }

    /// <summary>Shows the login page the next time the app starts.</summary>
    internal void ShowLoginAtNextStart()
    {
        World.AppSettings.Delete(ReturningSetting);
        World.AppSettings.Save();
    }

    void ShowView()
    {
        if (World.SceneRoot.FindChild(LoginView) is { } login) login.IsActive = CurrentState == GameState.Login;
        if (World.SceneRoot.FindChild(MainView) is { } main) main.IsActive = CurrentState == GameState.Main;
    }

    /// <summary>Records that the user has accepted the privacy policy.</summary>
    public void OnPrivacyConsentGranted()
    {
        World.AppSettings.Set(ConsentSetting, 1);
        World.AppSettings.Set(ConsentServerSetting, Api.Address);
        World.AppSettings.Save();
        TrAndroidStorage.CleanTempFiles();
    }

    /// <summary>Shows the main view to a child who has just signed in.</summary>
    public void OnLoginSuccess()
    {
        CurrentState = GameState.Main;
        HasToSignInAgain = false;
        ShowView();
        Uploads.SaveOfflineUserData();
        Welcome();
    }

    /// <summary>Loads the child's whale, sends pending uploads and checks the day's rewards.</summary>
    void Welcome()
    {
        PetWhale.OnUserLogin();
        Uploads.StartSmartSync();
        // The training reward is still due if the app was closed during the last game.
        After(TrainingRewardDelay, PetWhale.CheckAndGiveTrainingReward);
        // Ends the checks that began when a child signed in before.
        Cancel(PetWhale.CheckAndAddLoginReward);
        // Checks again and again, because the app may stay open until the next day.
        Every(LoginRewardPeriod, PetWhale.CheckAndAddLoginReward);
    }
}
