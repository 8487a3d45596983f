using Whale.Characters;
using Whale.Engine.Storage;

namespace Whale.App;

/// <summary>Loads the saved settings of all games.</summary>
static class GameSettings
{
    /// <summary>
    /// Keys whose values several games share. In the games with characters, for example, the child collects coins for all of them, and
    /// tries to beat the same high score.
    /// </summary>
    static readonly HashSet<string> SharedKeys =
    [
        "HIGHSCORE", "ORMKIT_COINS", "ORMKIT_CURRENT_CHARACTER",
        "MusicPreference", "SoundPreference", "MutePreference", "PuzzlesMuted",
        "TrainedEye",
        "MasterVolume",
        .. Animals.All.Select(animal => animal.Key), // whether the child has unlocked this animal
    ];

    /// <summary>
    /// Settings that all games shared in earlier versions. <see cref="Open"/> moves them to the game that owns them. Their names are stored
    /// on the families' computers, so even misspelt ones stay.
    /// </summary>
    static readonly (Type Owner, string[] Keys)[] OldKeys =
    [
        // The growing whale isn't a game, but its settings are stored like those of one.
        (typeof(Frame.TrGrowthManager), ["LocalExperience", "LastLoginRewardDate", "DailyTrainingRewardDate"]),
        (typeof(Dichoptic.NumbersInOrder.NumbersInOrderScene), ["CurrentLevel", "Whale.Dichoptic.NumbersInOrder.GameMode"]),
        (typeof(Dichoptic.SpaceShooter.SpaceShooterScene), ["YZ_HighScore", "YZ_MusicMuted", "YZ_MusicVolume", "YZ_SFXMuted", "YZ_SFXVolume"]),
        (typeof(MatchPuzzles.FruitMerge.FruitMergeScene), ["HdWatermelonHighScore"]),
        (typeof(Media.VideoPlayer.VideoPlayerScene), ["BfVideoHistory", "BfVideoHistory.Unreadable"]),
        (typeof(Runners.SpeedTunnel.SpeedTunnelScene),
            ["QM-DC-GameMode", "QM-DC-Quality", "QM-DC-Volume", "QM-CD-Sound", "QM-CD-BestScore-Progresive", "QM-CD-LastScore-Progresive"]),
        (typeof(Vision.Gratings.StripesScene), ["LastSelection"]),
    ];

    public static Settings Open(ISettingsFile file)
    {
        var settings = new Settings(file) { SharedKeys = SharedKeys };
        foreach (var (owner, keys) in OldKeys)
        {
            var game = owner.Namespace!; // The app identifies each game by its namespace.
            foreach (var key in keys.Where(settings.Has)) MoveToGame(settings, key, game);
        }
        return settings;
    }

    static void MoveToGame(Settings settings, string key, string game)
    {
        // One of the old keys begins with the name of its game.
        var keyInGame = key.Replace(game + ".", "");
        // Player 0 stands for settings from the time before there were accounts.
        settings.ForGame(0, game).Set(keyInGame, settings.GetText(key));
        settings.Delete(key);
    }
}
