namespace Whale.Frame;

/// <summary>
/// Creates the app's services, and shows the login view or the main view each time "MainScene" loads. It is created first, and lives as
/// long as the app.
/// </summary>
public sealed class TrGameManager : Singleton<TrGameManager>
{
    /// <summary>The names of the two views at the top of "MainScene".</summary>
    public const string LoginView = "LoginView", MainView = "MainView";

    const string ConsentSetting = "PrivacyPolicyConsented", ReturningSetting = "IsReturningFlag";
    const float MaintenancePeriod = 1800, RewardDelay = 2, ReconnectDelay = 5;

    Coroutine? renewal;

    public enum GameState { Login, Main }

    public GameState CurrentState { get; private set; }

    /// <summary>
    /// Whether the server has rejected the saved password. The login page then explains why the child must sign in again.
    /// </summary>
    public bool HasToSignInAgain { get; private set; }

    public bool HasUserConsentedPrivacy => World.AppSettings.GetInt(ConsentSetting) == 1;

    // ---- Start ----

    protected override void OnAwake()
    {
        Node.KeepForever();
        MakeServices();
        if (World.AppSettings.GetInt(ReturningSetting) == 1 && Users.CurrentUser != null) CurrentState = GameState.Main;
        ForgetSignInAtNextStart();
        ShowView();
        if (HasUserConsentedPrivacy) TrAndroidStorage.CleanTempFiles();
    }

    static void MakeServices()
    {
        Make<TrAPIConfig>();
        Make<TrNetworkManager>();
        Make<TrUserManager>();
        Make<TrOfflineManager>();
        Make<TrTrainingManager>();
        Make<TrPanelTrainingManager>();
        Make<TrGrowthManager>();
    }

    protected override void OnStart()
    {
        Api.OnNetworkStatusChanged += isConnected =>
        {
            if (isConnected) Run(SendWaitingUploads());
        };
        Run(Maintain());
        if (Users.CurrentUser is { } user) Panels.InitializePanelSettings(user.PanelSettings ?? []);
        if (CurrentState == GameState.Main) Run(Resume());
    }

    /// <summary>Signs the child in with the saved password, because the session may have expired.</summary>
    internal Coroutine RenewSignIn() => renewal is { IsDone: false } ? renewal : renewal = Run(SignInWithWhatIsSaved());

    IEnumerator<Wait> SignInWithWhatIsSaved()
    {
        if (CurrentState != GameState.Main || TrUserPrefs.GetLoginInfo() is not { } login) yield break;
        yield return Wait.For(Server.SignIn(login.username, login.password, (_, _) => { }));
        if (Server.HasRefusedPassword) AskToSignInAgain();
    }

    IEnumerator<Wait> Resume()
    {
        yield return RenewSignIn();
        if (CurrentState == GameState.Main) Welcome();
    }

    /// <summary>Returns to the login page. If a game is open, the child can finish it first.</summary>
    void AskToSignInAgain()
    {
        (CurrentState, HasToSignInAgain) = (GameState.Login, true);
        if (World.SceneName == "MainScene") World.Reload();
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

    // ---- Views ----

    protected override void OnSceneLoaded(string scene)
    {
        if (scene == "MainScene") ShowView();
        else RememberSignIn();
    }

    /// <summary>Keeps the child signed in at the next start, unless they close the app with its exit button.</summary>
    void RememberSignIn()
    {
        World.AppSettings.Set(ReturningSetting, 1);
        World.AppSettings.Save();
    }

    /// <summary>Shows the login page the next time the app starts.</summary>
    internal void ForgetSignInAtNextStart()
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
        World.AppSettings.Save();
        TrAndroidStorage.CleanTempFiles();
    }

    /// <summary>Shows the main view to a child who has just signed in.</summary>
    public void OnLoginSuccess()
    {
        (CurrentState, HasToSignInAgain) = (GameState.Main, false);
        ShowView();
        Uploads.SaveOfflineUserData();
        Welcome();
    }

    /// <summary>Loads the child's whale, sends pending uploads and checks the day's rewards.</summary>
    void Welcome()
    {
        Growth.OnUserLogin();
        Uploads.StartSmartSync();
        After(RewardDelay, Growth.CheckAndGiveTrainingReward); // the reward is still due if the app was closed during the last game
        Cancel(Growth.CheckAndAddLoginReward);
        Every(RewardDelay, Growth.CheckAndAddLoginReward); // repeated, because the app may stay open until the next day
    }
}
