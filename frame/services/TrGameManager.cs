namespace Whale.Frame;

/// <summary>
/// Where the app enters the training frame. It is the first thing in "MainScene" and stays when the scene goes: the first time
/// it makes the services, and each time it shows the login view or the main view.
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

    /// <summary>Whether the login view has to say why a child who was signed in is asked again.</summary>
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

    /// <summary>
    /// Signs the child in anew: one who plays each day would never do it, until the server forgets them and takes no uploads any more.
    /// Without a server, or with one that is out of order, they go on with what is known. If it refuses the password, that was changed:
    /// they are asked for it, and what they have trained waits in the queue.
    /// </summary>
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

    /// <summary>A game that has begun meanwhile is played to its end.</summary>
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

    /// <summary>Who has opened a game goes on at the next start, however the game and the app are left.</summary>
    void RememberSignIn()
    {
        World.AppSettings.Set(ReturningSetting, 1);
        World.AppSettings.Save();
    }

    /// <summary>Unless a game is opened again, the next start asks who comes: it may be another child.</summary>
    internal void ForgetSignInAtNextStart()
    {
        World.AppSettings.Delete(ReturningSetting);
        World.AppSettings.Save();
    }

    void ShowView()
    {
        if (World.SceneRoot.Child(LoginView) is { } login) login.IsActive = CurrentState == GameState.Login;
        if (World.SceneRoot.Child(MainView) is { } main) main.IsActive = CurrentState == GameState.Main;
    }

    /// <summary>The player accepts the privacy policy.</summary>
    public void OnPrivacyConsentGranted()
    {
        World.AppSettings.Set(ConsentSetting, 1);
        World.AppSettings.Save();
        TrAndroidStorage.CleanTempFiles();
    }

    /// <summary>The login screen calls it when it lets a child in.</summary>
    public void OnLoginSuccess()
    {
        (CurrentState, HasToSignInAgain) = (GameState.Main, false);
        ShowView();
        Uploads.SaveOfflineUserData();
        Welcome();
    }

    /// <summary>The child is there: the whale, what still has to be sent, and the day's rewards.</summary>
    void Welcome()
    {
        Growth.OnUserLogin();
        Uploads.StartSmartSync();
        After(RewardDelay, Growth.CheckAndGiveTrainingReward); // the last run may have ended before it could
        Cancel(Growth.CheckAndAddLoginReward);
        Every(RewardDelay, Growth.CheckAndAddLoginReward); // the app may be open for days
    }
}
