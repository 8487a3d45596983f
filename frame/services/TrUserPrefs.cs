using Whale.Engine.Storage;

namespace Whale.Frame;

/// <summary>Saves the child's name and password, so that they are already filled in on the login page.</summary>
public static class TrUserPrefs
{
    /// <summary>The encrypted setting that stores the password.</summary>
    internal const string PasswordSetting = "SavedPassword";

    const string NameSetting = "SavedUsername";

    /// <summary>The host app's settings. Unlike <see cref="TrUserManager.Secrets"/>, they aren't encrypted.</summary>
    static Settings AppSettings => Users.World.AppSettings;

    public readonly record struct LoginInfo(string username, string password);

    public static void SaveLoginInfo(string username, string password)
    {
        AppSettings.Set(NameSetting, username);
        AppSettings.Save();
        Users.Secrets.Set(PasswordSetting, password);
        Users.Secrets.Save();
    }

    /// <summary>Returns the saved name and password, or null if nobody has signed in yet.</summary>
    public static LoginInfo? GetLoginInfo()
    {
        var username = AppSettings.GetText(NameSetting);
        if (username == "") return null;
        return new LoginInfo(username.Trim(), Users.Secrets.GetText(PasswordSetting));
    }
}
