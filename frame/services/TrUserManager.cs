using System.Globalization;
using Whale.Engine.Storage;

namespace Whale.Frame;

/// <summary>
/// Manages the signed-in user. The user and the session cookie are saved, so that the child stays signed in after a restart.
/// </summary>
public sealed class TrUserManager : Singleton<TrUserManager>
{
    const string ServerSecret = "Server";
    const float ChildrenTimeout = 30;
    const string FirstServerSetting = "FirstServer", OtherChildrenSetting = "ChildrenOfOtherServers", OwnChildrenSetting = "ChildrenOfOwnServer";

    public UserData? CurrentUser
    {
        get;
        private set
        {
            field = value;
            Child = value == null ? null : LocalIdOf(value);
            if (value != null && Api.IsEmbedded) RememberId(value);
            World.PlayerId = Child ?? 0;
        }
    }

    /// <summary>Local id of the signed-in child, under which this computer stores their data. Null if nobody is signed in.</summary>
    public int? Child { get; private set; }

    /// <summary>Session cookie that authenticates the user's requests.</summary>
    public string SessionCookie => Secrets.GetText("SessionCookie");

    /// <summary>Encrypted storage for passwords and login sessions.</summary>
    internal Settings Secrets { get; private set; } = null!;

    protected override void OnAwake()
    {
        Secrets = new Settings(new SecretFile(Path.Combine(World.Folder, "secrets"), World.Keyring, Log));
        if (!World.AppSettings.Has(FirstServerSetting)) World.AppSettings.Set(FirstServerSetting, Api.Address);
        if (Secrets.GetText(ServerSecret, Api.Address) != Api.Address) ForgetSignIn();
        if (Api.IsEmbedded && DatabaseFile.IsNew(TrainingServer.FileIn(World.Folder))) ResetSignIn();
        CurrentUser = Json.Read<UserData>(Secrets.GetText("UserInfo")) ?? Json.Read<UserData>(Secrets.GetText(TrOfflineManager.UserSetting));
    }

    protected override void OnStart()
    {
        if (Api.IsEmbedded) Run(RememberChildren());
    }

    /// <summary>
    /// Deletes the saved sign-in after parents have deleted the account database, so that the child can choose a new password.
    /// </summary>
    void ResetSignIn()
    {
        ForgetSignIn();
        Secrets.Save();
    }

    /// <summary>Deletes the saved user, cookie and password. They must never be sent to another server.</summary>
    void ForgetSignIn()
    {
        foreach (var secret in (string[])["UserInfo", TrOfflineManager.UserSetting, "SessionCookie", TrUserPrefs.PasswordSecret]) Secrets.Delete(secret);
    }

    /// <summary>
    /// Returns a unique id for a user's data on this computer, because two servers could give different users the same id.
    /// </summary>
    int LocalIdOf(UserData user)
    {
        if (Api.Address == World.AppSettings.GetText(FirstServerSetting)) return user.id;
        var others = Json.Read<List<string>>(World.AppSettings.GetText(OtherChildrenSetting)) ?? [];
        var child = $"{Api.Address} {user.id.ToString(CultureInfo.InvariantCulture)}";
        if (!others.Contains(child)) others.Add(child);
        World.AppSettings.Set(OtherChildrenSetting, Json.Write(others));
        return -1 - others.IndexOf(child);
    }

    /// <summary>The ids of the embedded server's users by name, kept in case its database is lost.</summary>
    Dictionary<string, int> IdsOnOwnServer => Json.Read<Dictionary<string, int>>(World.AppSettings.GetText(OwnChildrenSetting)) ?? [];

    void RememberId(UserData user) =>
        World.AppSettings.Set(OwnChildrenSetting, Json.Write(new Dictionary<string, int>(IdsOnOwnServer) { [user.Username] = user.id }));

    /// <summary>Saves the ids and the experience of all users of the embedded server, in case its database is lost.</summary>
    IEnumerator<Wait> RememberChildren()
    {
        var request = Server.Get("children.php", ChildrenTimeout);
        yield return request;
        foreach (var child in request.Read<ChildrenResponse>()?.data ?? [])
        {
            RememberId(child);
            Growth.Remember(LocalIdOf(child), child.Experience);
        }
        World.AppSettings.Save();
    }

    /// <summary>Returns the id that this name used to have on the embedded server, or 0.</summary>
    internal int FormerId(string username) => IdsOnOwnServer.GetValueOrDefault(username.Trim());

    public void SetCurrentUser(UserData user, string cookie)
    {
        if (LocalIdOf(user) != Child)
        {
            Panels.ForgetUser();
            World.AppSettings.Save();
        }
        CurrentUser = user;
        Secrets.Set(ServerSecret, Api.Address);
        Secrets.Set("SessionCookie", cookie);
        SaveUserInfo();
        Log.Info($"[TrUserManager] 更新训练时长配置: {user.DailyTrainingMinutes}分钟");
        if (user.PanelSettings is not { Length: > 0 }) Log.Info("[TrUserManager] 用户没有面板设置数据，使用默认设置");
        Panels.InitializePanelSettings(user.PanelSettings ?? []);
    }

    public void SaveUserInfo()
    {
        if (CurrentUser == null) return;
        Secrets.Set("UserInfo", Json.Write(CurrentUser));
        Secrets.Save();
    }
}
