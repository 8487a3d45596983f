using System.Globalization;
using Whale.Engine.Storage;

namespace Whale.Frame;

/// <summary>
/// Manages the signed-in user. The user and the server's cookie are saved, so that the next start can continue with them.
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
            Child = value == null ? null : NumberOf(value);
            if (value != null && Api.IsEmbedded) RememberId(value);
            World.Player = Child ?? 0;
        }
    }

    /// <summary>Number under which this computer stores the child's trainings, uploads and drawings. Null if nobody is signed in.</summary>
    public int? Child { get; private set; }

    /// <summary>Cookie that proves to the server that a request comes from this user.</summary>
    public string SessionCookie => Secrets.GetText("SessionCookie");

    /// <summary>Encrypted storage for passwords and sign-ins.</summary>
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
    /// Deletes the saved sign-in if the accounts' file is gone. Parents remove that file when a password is forgotten, and the saved
    /// sign-in would create the account again with the old password.
    /// </summary>
    void ResetSignIn()
    {
        ForgetSignIn();
        Secrets.Save();
    }

    /// <summary>Deletes the saved user, cookie and password. No server but the one that they belong to may see them.</summary>
    void ForgetSignIn()
    {
        foreach (var secret in (string[])["UserInfo", TrOfflineManager.UserSetting, "SessionCookie", TrUserPrefs.PasswordSecret]) Secrets.Delete(secret);
    }

    /// <summary>
    /// Returns the number that stands for a user on this computer. Every server counts its users from 1. Those of the computer's first
    /// server keep their ids, and those of other servers get negative numbers, so that no child is taken for another.
    /// </summary>
    int NumberOf(UserData user)
    {
        if (Api.Address == World.AppSettings.GetText(FirstServerSetting)) return user.id;
        var others = Json.Read<List<string>>(World.AppSettings.GetText(OtherChildrenSetting)) ?? [];
        var child = $"{Api.Address} {user.id.ToString(CultureInfo.InvariantCulture)}";
        if (!others.Contains(child)) others.Add(child);
        World.AppSettings.Set(OtherChildrenSetting, Json.Write(others));
        return -1 - others.IndexOf(child);
    }

    /// <summary>The ids of the embedded server's users by name, in case the server loses its file.</summary>
    Dictionary<string, int> IdsOnOwnServer => Json.Read<Dictionary<string, int>>(World.AppSettings.GetText(OwnChildrenSetting)) ?? [];

    void RememberId(UserData user) =>
        World.AppSettings.Set(OwnChildrenSetting, Json.Write(new Dictionary<string, int>(IdsOnOwnServer) { [user.Username] = user.id }));

    /// <summary>
    /// Stores the ids and the whales of all users of the embedded server, even of those who haven't signed in for a long time.
    /// </summary>
    IEnumerator<Wait> RememberChildren()
    {
        var request = Server.Get("children.php", ChildrenTimeout);
        yield return request;
        foreach (var child in request.Read<ChildrenResponse>()?.data ?? [])
        {
            RememberId(child);
            Growth.Remember(NumberOf(child), child.Experience);
        }
        World.AppSettings.Save();
    }

    /// <summary>Returns the id that the embedded server once gave to this name, or 0.</summary>
    internal int FormerId(string username) => IdsOnOwnServer.GetValueOrDefault(username.Trim());

    /// <summary>
    /// Stores a new sign-in. If it is another child, the panels' times on this device are deleted, and the previous child's uploads wait
    /// for their next sign-in.
    /// </summary>
    public void SetCurrentUser(UserData user, string cookie)
    {
        if (NumberOf(user) != Child)
        {
            Panels.ForgetUser();
            World.AppSettings.Save();
        }
        CurrentUser = user;
        Secrets.Set(ServerSecret, Api.Address);
        Secrets.Set("SessionCookie", cookie);
        SaveUserInfo();
        Log.Info($"[TrUserManager] 更新训练时长配置: {user.DailyTrainingMinutes}分钟");
        if (user.PanelSettings is { Length: > 0 } panels) Panels.InitializePanelSettings(panels);
        else Log.Info("[TrUserManager] 用户没有面板设置数据，使用默认设置");
    }

    public void SaveUserInfo()
    {
        if (CurrentUser == null) return;
        Secrets.Set("UserInfo", Json.Write(CurrentUser));
        Secrets.Save();
    }
}
