using Whale.Engine.Storage;

namespace Whale.Frame;

/// <summary>
/// Makes the child's pet whale grow. Each day, the child earns experience for signing in and for reaching the training target.
/// </summary>
public sealed partial class TrGrowthManager : Singleton<TrGrowthManager>
{
    const string ExperienceSetting = "LocalExperience";

    /// <summary>Setting that stores the experience earned since the last fetch from the server.</summary>
    const string EarnedSetting = "ExperienceSinceFetch";

    const string UnshownSetting = "UnshownExperience";

    const float FetchTimeout = 30;

    public GrowthData Growth { get; private set; } = GrowthData.Of(0);

    /// <summary>
    /// Experience that the child has earned, but that the main page hasn't shown yet. It is saved, because the child may play another
    /// game or close the app before they see the whale again.
    /// </summary>
    public int UnshownExperience
    {
        get => ChildSettings.GetInt(UnshownSetting);
        set => ChildSettings.Set(UnshownSetting, value);
    }

    /// <summary>Raised with the earned experience and the new total.</summary>
    public event Action<int, int>? OnExperienceGained;

    /// <summary>Raised with the old and the new level.</summary>
    public event Action<int, int>? OnLevelChanged;

    /// <summary>
    /// The settings that store the signed-in child's experience and rewards. If nobody is signed in, these are the settings of the id 0.
    /// They come from the time before there were accounts.
    /// </summary>
    Settings ChildSettings => SettingsOf(Users.ChildId ?? 0);

    /// <summary>The whale's total experience according to the pending uploads, or 0 if there are none.</summary>
    static int TotalInPendingUploads => Uploads.GetPendingSyncs()
        .Where(item => item.Type == "growth")
        .Select(item => Json.Read<GrowthData>(item.Data)?.experience ?? 0)
        .DefaultIfEmpty()
        .Max();

    /// <summary>Returns a child's settings for the whale. They are stored like those of a game, under the name of this namespace.</summary>
    Settings SettingsOf(int childId) => World.AppSettings.ForGame(childId, typeof(TrGrowthManager).Namespace!);

    /// <summary>Deletes a whale that belongs to no child, so that the next child to sign in doesn't get it.</summary>
    protected override void OnAwake()
    {
        if (Users.ChildId != null) return;
        ChildSettings.Delete(ExperienceSetting);
        ChildSettings.Delete(LoginReward.DateSetting);
        ChildSettings.Delete(TrainingReward.DateSetting);
    }

    protected override void OnStart() => LoadExperience();

    /// <summary>
    /// Loads the whale of a child who has just signed in, and then adds the experience that they have earned on other devices.
    /// </summary>
    public void OnUserLogin()
    {
        LoadExperience();
        Run(FetchGrowth());
    }

    /// <summary>Shows the highest total that this device knows, so that no experience is lost.</summary>
    void LoadExperience()
    {
        if (Users.CurrentUser is not { } user) return;
        var savedExperience = Json.Read<GrowthData>(ChildSettings.GetText(ExperienceSetting))?.experience ?? 0;
        var experience = Math.Max(Math.Max(savedExperience, user.Experience), TotalInPendingUploads);
        SetGrowth(GrowthData.Of(experience));
    }

    /// <summary>Stores a child's experience, unless this device already has a value for this child.</summary>
    internal void Remember(int childId, int experience)
    {
        var settings = SettingsOf(childId);
        if (!settings.Has(ExperienceSetting)) settings.Set(ExperienceSetting, Json.Write(GrowthData.Of(experience)));
    }

    /// <summary>Adds experience that the signed-in child has earned.</summary>
    public void AddExperience(int earned)
    {
        var oldGrowth = Growth;
        var newGrowth = GrowthData.Of(oldGrowth.experience + earned);
        ChildSettings.Set(EarnedSetting, ChildSettings.GetInt(EarnedSetting) + earned);
        UnshownExperience += earned;
        Uploads.SavePendingSync("growth", Json.Write(newGrowth), Users.ChildId!.Value);
        // This saves the settings, so the upload and the earned experience are stored together with the new total.
        SetGrowth(newGrowth);
        Uploads.StartSmartSync();

        if (Growth.level > oldGrowth.level) OnLevelChanged?.Invoke(oldGrowth.level, Growth.level);
        OnExperienceGained?.Invoke(earned, Growth.experience);
    }

    /// <summary>Updates the whale's total experience from the server.</summary>
    /// <param name="onFailure">Invoked with the request if the total couldn't be updated.</param>
    /// <param name="experienceAtSignIn">
    /// The total to use if the server refuses the request. Null if the app first has to sign the child in again, because the session may
    /// have expired.
    /// </param>
    internal IEnumerator<Wait> FetchGrowth(Action<ServerRequest>? onFailure = null, int? experienceAtSignIn = null)
    {
        var childId = Users.ChildId;
        var growthBefore = Growth;
        var hadPendingUpload = TotalInPendingUploads > 0;
        var request = Server.Post("get_user_growth.php", FetchTimeout);
        yield return request;

        var serverExperience = request.Refusal != null ? experienceAtSignIn : ReadExperience(request);
        var isSameChild = Users.ChildId == childId;
        if (!isSameChild || serverExperience == null)
        {
            onFailure?.Invoke(request);
            yield break;
        }
        var hasGrownMeanwhile = Growth != growthBefore;
        var mayLackUpload = hadPendingUpload || hasGrownMeanwhile;
        var experience = TotalAfterFetch(serverExperience.Value, mayLackUpload);
        ChildSettings.Delete(EarnedSetting);
        SetGrowth(GrowthData.Of(experience));
    }

    /// <summary>
    /// Returns the total in the server's response. 0 if the server has none for this child yet, and null if the response can't be read.
    /// </summary>
    static int? ReadExperience(ServerRequest request)
    {
        // Missing data can look like another type, so `GrowthResponse` can't read it.
        if (request.Read<UncheckedResponse>() is { success: true, HasData: false }) return 0;
        return request.Read<GrowthResponse>()?.data?.experience;
    }

    /// <summary>
    /// Returns the server's total plus the experience earned since the last fetch. If the server may not know all of the whale's experience
    /// yet, the result is never less than that.
    /// </summary>
    /// <param name="mayLackUpload">Whether the server's total may be older than the latest upload.</param>
    int TotalAfterFetch(int serverExperience, bool mayLackUpload)
    {
        // The server doesn't know the earned experience yet, because `TrOfflineManager` fetches the total before each upload of a new one.
        var experience = serverExperience + ChildSettings.GetInt(EarnedSetting);
        // The embedded server gets all its experience from this computer, so it never knows more.
        var mayServerBeBehind = serverExperience <= 0 || mayLackUpload || Api.UsesEmbeddedServer;
        return mayServerBeBehind ? Math.Max(experience, Growth.experience) : experience;
    }

    /// <summary>Shows and saves the whale's growth, together with all other changes to the settings.</summary>
    void SetGrowth(GrowthData growth)
    {
        Growth = growth;
        ChildSettings.Set(ExperienceSetting, Json.Write(growth));
        World.AppSettings.Save();

        if (Users.CurrentUser is not { } user) return;
        user.Level = growth.level;
        user.Experience = growth.experience;
        Users.SaveUserInfo();
    }
}
