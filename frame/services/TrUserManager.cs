using System.Globalization;
using Whale.Engine.Storage;

namespace Whale.Frame;

/// <summary>Who is signed in. The user and the server's cookie are kept, so that the next start knows them too.</summary>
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

    /// <summary>Whose the trainings, uploads and drawings on this computer are; null when nobody is signed in.</summary>
    public int? Child { get; private set; }

    /// <summary>What proves to the server that the requests come from this user.</summary>
    public string SessionCookie => Secrets.GetText("SessionCookie");

    /// <summary>The store for all that nobody else may read.</summary>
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

    /// <summary>Parents take the accounts away when a password is forgotten. The saved one would open them again.</summary>
    void ResetSignIn()
    {
        ForgetSignIn();
        Secrets.Save();
    }

    /// <summary>It was for another server, which alone may see the password and the cookie.</summary>
    void ForgetSignIn()
    {
        foreach (var secret in (string[])["UserInfo", TrOfflineManager.UserSetting, "SessionCookie", TrUserPrefs.PasswordSecret]) Secrets.Delete(secret);
    }

    /// <summary>
    /// Every server counts its users from 1. Those of the first server that this computer knew go by their ids, all others by numbers
    /// below 0, so that nobody is taken for somebody else.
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

    /// <summary>The ids of the children whom the app's own server knows, by their names, should it lose its file.</summary>
    Dictionary<string, int> IdsOnOwnServer => Json.Read<Dictionary<string, int>>(World.AppSettings.GetText(OwnChildrenSetting)) ?? [];

    void RememberId(UserData user) =>
        World.AppSettings.Set(OwnChildrenSetting, Json.Write(new Dictionary<string, int>(IdsOnOwnServer) { [user.Username] = user.id }));

    /// <summary>Also those who haven't signed in since the settings know names and whales.</summary>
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

    /// <summary>0 for somebody who has never been here.</summary>
    internal int FormerId(string username) => IdsOnOwnServer.GetValueOrDefault(username.Trim());

    /// <summary>A new sign-in. The device forgets what it counted for another child, whose uploads wait for their next sign-in.</summary>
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
