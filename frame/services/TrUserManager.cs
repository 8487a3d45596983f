using System.Globalization;
using System.Text;
using Whale.Engine.Storage;

namespace Whale.Frame;

/// <summary>
/// Manages the signed-in user. The user and the session cookie are saved, so that the child stays signed in after a restart.
/// </summary>
public sealed class TrUserManager : Singleton<TrUserManager>
{
    /// <summary>Encrypted setting that stores the signed-in user.</summary>
    const string UserSetting = "UserInfo";

    /// <summary>Encrypted setting that stores the server's session cookie.</summary>
    const string CookieSetting = "SessionCookie";

    /// <summary>Encrypted setting that stores the address of the server to which the saved sign-in belongs.</summary>
    const string ServerSetting = "Server";

    /// <summary>Setting that stores the address of the first server that this computer has used.</summary>
    internal const string FirstServerSetting = "FirstServer";

    /// <summary>
    /// Setting that lists the children of all other servers. A child's position in the list determines <see cref="ChildId"/>.
    /// </summary>
    const string OtherChildrenSetting = "ChildrenOfOtherServers";

    /// <summary>Setting that stores the ids of the embedded server's users.</summary>
    const string EmbeddedServerIdsSetting = "ChildrenOfOwnServer";

    /// <summary>Setting that is 1 if <see cref="IsComputerShared"/>. Schools can also set it in advance.</summary>
    const string SharedSetting = "IsComputerShared";

    const float ChildrenTimeout = 30;

    /// <summary>The child who signed in last, even while the login page is open. Null if no sign-in is saved.</summary>
    public UserData? CurrentUser
    {
        get;
        private set
        {
            field = value;
            ChildId = value == null ? null : GetOrCreateLocalId(value);
            if (value != null && Api.UsesEmbeddedServer) RememberId(value);
            World.PlayerId = ChildId ?? 0;
        }
    }

    /// <summary>
    /// Id of <see cref="CurrentUser"/> on this computer, under which their data is stored. It can differ from their id on the server. Null
    /// if there is no user.
    /// </summary>
    public int? ChildId { get; private set; }

    /// <summary>Session cookie that authenticates the user's requests.</summary>
    public string SessionCookie => Secrets.GetText(CookieSetting);

    /// <summary>Encrypted storage for passwords and login sessions.</summary>
    internal Settings Secrets { get; private set; } = null!;

    /// <summary>The ids of the embedded server's users by name, kept in case its database is lost.</summary>
    Dictionary<string, int> IdsOnEmbeddedServer =>
        Json.Read<Dictionary<string, int>>(World.AppSettings.GetText(EmbeddedServerIdsSetting)) ?? [];

    /// <summary>Whether different children have signed in on this computer.</summary>
    internal bool IsComputerShared => World.AppSettings.GetInt(SharedSetting) == 1;

    protected override void OnAwake()
    {
        Secrets = new Settings(new SecretFile(Path.Combine(World.Folder, "secrets"), World.Keyring, Log));
        if (!World.AppSettings.Has(FirstServerSetting)) World.AppSettings.Set(FirstServerSetting, Api.Address);
        var isOtherServer = Secrets.GetText(ServerSetting, Api.Address) != Api.Address;
        // Parents delete the database with all accounts if a child has forgotten the password.
        var wereAccountsDeleted = Api.UsesEmbeddedServer && DatabaseFile.IsNew(TrainingServer.FileIn(World.Folder));
        if (isOtherServer || wereAccountsDeleted) DeleteSignIn();
        // Only this start can notice that the accounts were deleted, because the app now creates a new database. So the forgotten password
        // has to be gone for good now.
        if (wereAccountsDeleted) Secrets.Save();

        // The backup is for the case that the user's data is damaged.
        var backupOfUser = Secrets.GetText(TrOfflineManager.UserSetting);
        CurrentUser = Json.Read<UserData>(Secrets.GetText(UserSetting)) ?? Json.Read<UserData>(backupOfUser);
    }

    protected override void OnStart()
    {
        if (Api.UsesEmbeddedServer) Run(RememberChildren());
    }

    /// <summary>Deletes the saved user, cookie and password. They must never be sent to another server.</summary>
    void DeleteSignIn()
    {
        Secrets.Delete(UserSetting);
        Secrets.Delete(TrOfflineManager.UserSetting);
        Secrets.Delete(CookieSetting);
        Secrets.Delete(TrUserPrefs.PasswordSetting);
    }

    /// <summary>
    /// Returns a unique id for a user's data on this computer, because two servers could give different users the same id. Users of the
    /// first server keep their id. All others get a negative one, because servers use only positive ids.
    /// </summary>
    int GetOrCreateLocalId(UserData user)
    {
        var isFirstServer = Api.Address == World.AppSettings.GetText(FirstServerSetting);
        if (isFirstServer) return user.id;

        var otherChildren = Json.Read<List<string>>(World.AppSettings.GetText(OtherChildrenSetting)) ?? [];
        var child = $"{Api.Address} {user.id.ToString(CultureInfo.InvariantCulture)}";
        if (!otherChildren.Contains(child)) otherChildren.Add(child);
        World.AppSettings.Set(OtherChildrenSetting, Json.Write(otherChildren));
        return -1 - otherChildren.IndexOf(child);
    }

    void RememberId(UserData user)
    {
        var ids = IdsOnEmbeddedServer;
        ids[user.Username] = user.id;
        World.AppSettings.Set(EmbeddedServerIdsSetting, Json.Write(ids));
    }

    /// <summary>Saves the ids and the experience of all users of the embedded server, in case its database is lost.</summary>
    IEnumerator<Wait> RememberChildren()
    {
        var request = Server.Get("children.php", ChildrenTimeout);
        yield return request;
        var children = request.Read<ChildrenResponse>()?.data ?? [];
        foreach (var child in children)
        {
            RememberId(child);
            PetWhale.Remember(GetOrCreateLocalId(child), child.Experience);
        }
        World.AppSettings.Save();
    }

    /// <summary>
    /// Returns the id that this name used to have on the embedded server, or 0. Like the server, ignores capitals from A to Z if no name
    /// matches exactly.
    /// </summary>
    internal int FormerId(string username)
    {
        var name = username.Trim();
        var ids = IdsOnEmbeddedServer;
        if (ids.TryGetValue(name, out var id)) return id;
        return ids.FirstOrDefault(child => Ascii.EqualsIgnoreCase(child.Key, name)).Value;
    }

    /// <summary>Signs a user in, and saves the sign-in.</summary>
    /// <param name="cookie">Session cookie that the server has sent.</param>
    public void SetCurrentUser(UserData user, string cookie)
    {
        var isOtherChild = GetOrCreateLocalId(user) != ChildId;
        if (isOtherChild)
        {
            if (CurrentUser != null) World.AppSettings.Set(SharedSetting, 1);
            // Deletes the previous child's countdowns, and saves this before the new user. Otherwise, the new child could get them after a
            // crash.
            CategoryTime.ForgetUser();
            World.AppSettings.Save();
        }
        CurrentUser = user;
        Secrets.Set(ServerSetting, Api.Address);
        Secrets.Set(CookieSetting, cookie);
        SaveUserInfo();
        Log.Info($"[TrUserManager] 更新训练时长配置: {user.DailyTrainingMinutes}分钟");
        if (user.PanelSettings is not { Length: > 0 }) Log.Info("[TrUserManager] 用户没有面板设置数据，使用默认设置");
        CategoryTime.InitializePanelSettings(user.PanelSettings ?? []);
    }

    /// <summary>Saves the signed-in user's data, together with all other changes to the secrets.</summary>
    public void SaveUserInfo()
    {
        if (CurrentUser == null) return;
        Secrets.Set(UserSetting, Json.Write(CurrentUser));
        Secrets.Save();
    }
}
