using Whale.Engine.Storage;

namespace Whale.Frame;

/// <summary>Who is signed in. The user and the server's cookie are kept, so that the next start knows them too.</summary>
public sealed class TrUserManager : Single<TrUserManager>
{
    public UserData? CurrentUser
    {
        get;
        private set
        {
            field = value;
            World.Player = value?.id ?? 0;
        }
    }

    /// <summary>What proves to the server that the requests come from this user.</summary>
    public string SessionCookie => Secrets.GetText("SessionCookie");

    /// <summary>The store for all that nobody else may read.</summary>
    internal Settings Secrets { get; private set; } = null!;

    protected override void OnAwake()
    {
        Secrets = new Settings(new SecretFile(Path.Combine(World.Folder, "secrets"), Log));
        CurrentUser = Json.Read<UserData>(Secrets.GetText("UserInfo")) ?? Json.Read<UserData>(Secrets.GetText(TrOfflineManager.UserSetting));
    }

    /// <summary>A new sign-in. The device forgets what it counted for another child, whose uploads wait for their next sign-in.</summary>
    public void SetCurrentUser(UserData user, string cookie)
    {
        if (user.id != CurrentUser?.id)
        {
            Panels.ForgetUser();
            Growth.ForgetUser();
            World.AppSettings.Save();
        }
        CurrentUser = user;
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
