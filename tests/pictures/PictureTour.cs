using Whale.Tests.Frame;

namespace Whale.Tests.Pictures;

/// <summary>Plays a scene in the same way each time, and compares pictures of it with the last ones.</summary>
sealed class PictureTour(string scene)
{
    const int Minute = 60;
    const int HalfHour = 30 * Minute;

    /// <summary>Seconds that a page or a level needs to appear.</summary>
    const float SecondsToAppear = 1;

    /// <summary>
    /// Size of a picture in pixels. Larger ones need more time and disk space, but hardly show more differences. If you change the size,
    /// delete the last pictures.
    /// </summary>
    static readonly Vector2 PictureSize = new(480, 270);

    /// <summary>Films load on a background thread, so a player who opens one would see something else each time.</summary>
    static readonly string[] ScenesWithFilms = ["PictureBooks", "VideoPlayer"];

    readonly List<string> comparisons = [];

    /// <summary>Plays the scene. Returns a file for each picture that differs. The file shows the last picture and the new one.</summary>
    public IReadOnlyList<string> FindDifferences()
    {
        if (GameTrial.FindGame(scene) is { } game)
        {
            PlayRounds("child", GameTrial.Open(game), HalfHour, secondsBetweenPictures: 30);
            var play = GameTrial.Open(game).Play;
            OpenLastLevels(play);
            OpenAllPages(play);
        }

        using var app = new TestApp().OpenScene(scene);
        Compare(app.Play, moment: "first-page");
        // A hasty player taps everything. In a scene with films, the player only taps buttons that continue.
        var isHasty = !ScenesWithFilms.Contains(scene);
        var visit = new GameTrial(app.Play, Act: _ => { });
        PlayRounds("visitor", visit, Minute, secondsBetweenPictures: 5, isHasty);
        return comparisons;
    }

    void PlayRounds(string player, GameTrial trial, int seconds, int secondsBetweenPictures, bool isHasty = false)
    {
        var nextSecond = 0;
        trial.PlayRounds(seconds, isHasty, beforeAction: secondsPlayed =>
        {
            if (secondsPlayed < nextSecond) return;
            Compare(trial.Play, moment: $"{player}-{nextSecond:0000}");
            nextSecond += secondsBetweenPictures;
        });
    }

    /// <summary>Opens the last level of each list, because the simulated child may not get that far in half an hour.</summary>
    void OpenLastLevels(Play play)
    {
        var packs = play.World.Find<LevelPacks>(includeHidden: true);
        var lists = play.World.FindAll<Levels>(includeHidden: true);
        for (var index = 0; index < lists.Count; index++)
        {
            var lastLevel = lists[index].Count;
            if (packs) packs.Play(index, lastLevel);
            else lists[index].Play(lastLevel);
            play.Wait(SecondsToAppear);
            Compare(play, moment: $"level-{index + 1}-{lastLevel}");
        }
    }

    /// <summary>Opens all pages, because a child rarely sees some of them, such as the one after the last level.</summary>
    void OpenAllPages(Play play)
    {
        var pages = play.World.FindAll<Pages>().SelectMany(pages => pages.Node.Children);
        foreach (var page in pages.ToArray())
        {
            page.Open();
            play.Wait(SecondsToAppear);
            Compare(play, moment: $"page-{page.SiblingIndex + 1}");
        }
    }

    void Compare(Play play, string moment)
    {
        var picture = play.Screenshot(PictureSize);
        var comparison = PictureFolder.Compare(picture, scene, moment);
        if (comparison != null) comparisons.Add(comparison);
    }
}
