using Whale.Characters;
using Whale.Dichoptic.CrowdedFruit;
using Whale.Dichoptic.FlagSearch;
using Whale.Dichoptic.Wolves;
using Whale.Jumps.BallPlatformer;
using Whale.Jumps.SlashDots;
using Whale.LinePuzzles.BlockAttach;
using Whale.LinePuzzles.OneStroke;
using Whale.LinePuzzles.PathConnect;
using Whale.MatchPuzzles.FruitLink;
using Whale.MatchPuzzles.NumberTiles;
using Whale.Media.ColouringBook;
using Whale.PlacementPuzzles.GravityTiles;
using Whale.Runners.RoadRunner;
using Whale.Shooters.PlaneWar;
using Whale.Shooters.Turntable;
using Whale.SportsBoard.FlickSoccer;
using Whale.TapGames.BallGap;
using Whale.Tests.Frame;
using Whale.Vision.Gratings;

namespace Whale.Tests.Flashes;

/// <summary>Checks that games don't flash in situations where earlier versions did.</summary>
public class FlashRegressionTests
{
    /// <summary>For each situation, the game's scene, and what the player does after the start.</summary>
    static readonly Dictionary<string, (Func<Scene> CreateScene, Action<Play> Act)> Moments = new()
    {
        ["Tiles are pushed back and forth"] = (() => new NumberTilesScene(), play => TapKeysQuickly(play, Key.Left, Key.Right)),
        ["A board is filled"] = (() => new FruitLinkScene(), play => play.Wait(2)),
        ["A room is turned"] = (() => new GravityTilesScene(), play => TapKeysQuickly(play.Wait(1), Key.W)),
        ["A flock comes"] = (() => new WolvesScene(), ChooseEasyFlock),
        ["Pages are turned"] = (() => new AlbumScene(), play => TapKeysQuickly(play, Key.Right)),
        ["Paint falls on paint"] = (() => new BlockAttachScene(), DripPaint),
        ["A goal trembles"] = (() => new BallGapScene(), ShakeGoal),
        ["A ring of thorns turns"] = (() => new SlashDotsScene(), TurnThorns),
        ["Time is up, and flags were missed"] = (() => new FlagSearchScene(), LetTimeRunOut),
        ["Many balloons pass a gun"] = (() => new TurntableScene(), WatchManyBalloons),
        ["Insects come after twelve minutes"] = (() => new PlaneWarScene(), MeetLateWaves),
        ["A plane is shaken"] = (() => new PlaneWarScene(), ShakeFinger),
        ["A circle of cars is shaken"] = (() => new RoadRunnerScene(), ShakeCars),
        ["A match is paused again and again"] = (() => new FlickSoccerScene(), PauseMatch),
        ["A disc is pulled back and forth"] = (() => new FlickSoccerScene(), ShakeDisc),
        ["A room is enlarged and reduced"] = (() => new GravityTilesScene(), play => TurnWheelBackAndForth(play.Wait(1))),
        ["A tower is turned back and forth"] = (() => new Whale.TapGames.RisingBall.RisingBallScene(), ShakeFinger),
        ["A mouse moves back and forth over a board"] = (() => new BlockAttachScene(), ShakeMouse),
        ["A list of levels is shaken"] = (() => new BallPlatformerScene(), ShakeLevels),
    };

    /// <summary>Moments that flash if a child hammers something, so that the window has to hide it.</summary>
    static readonly Dictionary<string, (Func<Scene> CreateScene, Action<Play> Act)> HastyMoments = new()
    {
        ["A background is chosen again and again"] = (() => new CrowdedFruitScene(), SwitchBackground),
        ["The button for a finished drawing is hammered"] = (() => new PathConnectEditorScene(), HammerFinishButton),
        ["The album is shaken"] = (() => new AlbumScene(), play => ShakeAlbum(play, distance: 250, timesPerSecond: 4)),
        ["The album is shaken a little"] = (() => new AlbumScene(), play => ShakeAlbum(play, distance: 60, timesPerSecond: 5)),
        ["An animal walks back and forth"] = (() => new OneStrokeScene(), play => HammerKeys(play, Key.Left, Key.Right)),
    };

    public static TheoryData<string> Names => [.. Moments.Keys];
    public static TheoryData<string> HastyNames => [.. HastyMoments.Keys];

    [Theory]
    [MemberData(nameof(Names))]
    public void Moments_that_once_flashed_no_longer_do(string name)
    {
        var (createScene, act) = Moments[name];
        AssertNothingFlashes(Play.Open(createScene()), act);
    }

    [Theory]
    [MemberData(nameof(HastyNames))]
    public void The_window_hides_flashes_that_a_hasty_child_causes(string name)
    {
        var (createScene, act) = HastyMoments[name];
        Display.WithCrossfade(() => AssertNothingFlashes(Play.Open(createScene()), WaitAndAct));

        // No child hammers from the first frame on, and then the fourth flash is the one that is hard to hide.
        void WaitAndAct(Play play) => act(play.Wait(1));
    }

    /// <summary>A slow computer draws only every second or third frame, and each press happens in a frame that it doesn't draw.</summary>
    [Theory]
    [InlineData(2, 4)]
    [InlineData(3, 2)]
    public void The_window_also_hides_flashes_on_a_slow_computer(int framesPerPicture, int picturesPerPress)
    {
        var play = Play.Open(new OneStrokeScene()).Tap("开始").Wait(1);
        var detector = new FlashDetector();
        Display.WithCrossfade(() =>
        {
            for (var i = 0; i < 24; i++)
            {
                var key = i % 2 == 0 ? Key.Left : Key.Right;
                play.Hold(key, isHeld: true);
                ShowLastFrame();
                play.Hold(key, isHeld: false);
                for (var picture = 1; picture < picturesPerPress; picture++) ShowLastFrame();
            }
        });
        Assert.False(detector.HasDangerousFlash, $"{detector.WorstFraction:0%} of a ten-degree visual field flashes.");

        void ShowLastFrame()
        {
            play.Frames(framesPerPicture - 1);
            var screenshot = play.Screenshot(FlashDetector.WindowSize);
            for (var frame = 0; frame < framesPerPicture; frame++) detector.See(screenshot);
        }
    }

    /// <summary>The main screen would flash, because the games of two categories look very different.</summary>
    [Fact]
    public void The_main_screen_doesnt_flash_when_a_child_switches_between_two_categories()
    {
        using var app = new TestApp().SignInAndOpenGames();
        Display.WithCrossfade(() => AssertNothingFlashes(app.Play, act: play => HammerKeys(play, Key.Down, Key.Up)));
    }

    static void AssertNothingFlashes(Play play, Action<Play> act)
    {
        var detector = new FlashDetector();
        play.Watcher = detector;

        // Some games first let the player choose stripes for the background. The button 简单 (easy) stands for wide ones.
        if (play.World.FindByNameOrText("简单")) play.Tap("简单").Wait(0.5f);
        if (play.World.FindByNameOrText("开始")) play.Tap("开始").Wait(0.5f);
        act(play);
        Assert.False(detector.HasDangerousFlash, $"{detector.WorstFraction:0%} of a ten-degree visual field flashes. See FlashDetector.");
    }

    /// <summary>Chooses the easy difficulty. In this game, the player does so after the tap on 开始 (start).</summary>
    static void ChooseEasyFlock(Play play) => play.Tap("简单").Wait(2);

    static void TapKeysQuickly(Play play, params Key[] keys)
    {
        for (var i = 0; i < 20; i++) play.Tap(keys[i % keys.Length]).Wait(0.15f);
    }

    /// <summary>Presses keys in turn with two fingers, eight times per second.</summary>
    static void HammerKeys(Play play, params Key[] keys)
    {
        for (var i = 0; i < 24; i++) play.Tap(keys[i % keys.Length]).Wait(0.1f);
    }

    /// <summary>Hammers the only green button, as a child who can't read may do. It highlights the cells that are still free.</summary>
    static void HammerFinishButton(Play play)
    {
        for (var i = 0; i < 15; i++) play.Tap("画好了").Wait(0.2f);
    }

    /// <summary>Swipes back and forth without lifting the finger.</summary>
    /// <param name="distance">Largest distance of the finger from the middle, in points.</param>
    static void ShakeAlbum(Play play, float distance, float timesPerSecond)
    {
        play.Down(Screen.Size / 2);
        for (var frame = 0; frame < 120; frame++)
        {
            var angle = frame / 60f * timesPerSecond * MathF.Tau;
            play.MoveTo(Screen.Size / 2 + new Vector2(distance * MathF.Sin(angle), 0));
        }
        play.Up();
    }

    static void DripPaint(Play play)
    {
        for (var i = 0; i < 10; i++) play.Tap(Screen.Size / 2).Wait(0.15f);
    }

    static void ShakeGoal(Play play)
    {
        play.Get<FoGameManager>().goal.Shake(0.3f);
        play.Wait(1);
    }

    /// <summary>Checks level 18 after 13 seconds, when its ring of thorns rotates fastest.</summary>
    static void TurnThorns(Play play)
    {
        play.World.Settings.Set("LEVEL_PLAYED", 18);
        play.Get<Whale.Jumps.SlashDots.GameManager>().Play();
        SkipUntil(play, () => play.World.Time.Now > 13);
        play.Wait(5);
    }

    static void LetTimeRunOut(Play play)
    {
        var game = play.Get<FtfGameManager>();
        Assert.True(game.IsPlaying);
        SkipUntil(play, () => !game.IsPlaying);
        play.Wait(1.2f);
    }

    /// <summary>Checks level 14, which has as many balloons.</summary>
    static void WatchManyBalloons(Play play)
    {
        var game = play.Get<sqs1GameManager>();
        var level = 1;
        SkipUntil(play, () => level == 14, act: () =>
        {
            for (var balloon = 0; balloon < level; balloon++) game.sqsOnTargetHit();
            game.Play();
            play.Frames(1);
            level++;
        });
        play.Wait(4);
    }

    /// <summary>Checks the fastest waves. A good player can reach them, but here nothing hits the plane.</summary>
    static void MeetLateWaves(Play play)
    {
        play.Get<Player>().Node.Get<Collider>()!.IsEnabled = false;
        SkipUntil(play, () => play.World.Time.Now > 720);
        play.Wait(10);
    }

    static void ShakeFinger(Play play)
    {
        var left = Screen.Size * new Vector2(0.4f, 0.2f);
        var right = Screen.Size * new Vector2(0.6f, 0.2f);
        play.Down(left);
        MoveBackAndForth(play, right, left);
    }

    /// <summary>Moves the mouse or the finger to one point and then to the other, almost four times per second.</summary>
    static void MoveBackAndForth(Play play, Vector2 first, Vector2 second)
    {
        for (var i = 0; i < 10; i++)
        {
            play.MoveTo(first).Wait(0.12f);
            play.MoveTo(second).Wait(0.12f);
        }
    }

    static void ShakeMouse(Play play) =>
        MoveBackAndForth(play, Screen.Size * new Vector2(0.42f, 0.5f), Screen.Size * new Vector2(0.58f, 0.5f));

    static void ShakeDisc(Play play)
    {
        play.Get<zmzqUnifiedSceneManager>().Play();
        SkipUntil(play, () => play.World.Time.Now > 5);
        var disc = play.Get<zmzqGlobalGameManager>().teams[0].playerTeam[2].Node;
        var start = play.World.Viewport.ScreenPositionOf(disc);
        play.Down(start);
        MoveBackAndForth(play, start + new Vector2(300, 0), start + new Vector2(40, 0));
    }

    /// <summary>Shakes the list with the finger, and then with the mouse wheel.</summary>
    static void ShakeLevels(Play play)
    {
        Whale.Kit.Pages.PageOf(play.Get<Levels>().Node).Open();
        play.Wait(0.5f);
        var top = Screen.Size * new Vector2(0.5f, 0.65f);
        var bottom = Screen.Size * new Vector2(0.5f, 0.35f);
        play.Down(bottom);
        MoveBackAndForth(play, top, bottom);
        play.Up().Wait(1);
        TurnWheelBackAndForth(play);
    }

    /// <summary>Turns the mouse wheel by six notches in one direction, then back, about three times per second.</summary>
    static void TurnWheelBackAndForth(Play play)
    {
        for (var i = 0; i < 72; i++)
        {
            var isTurningBack = i / 3 % 2 == 1;
            play.World.Input.TurnWheel(isTurningBack ? -2 : 2);
            play.Wait(0.05f);
        }
    }

    /// <summary>Taps the button that opens the choice of a background, and one of the backgrounds, with two fingers in turn.</summary>
    static void SwitchBackground(Play play)
    {
        var reopenButton = play.Get<qiehuanbeijing>().tuichuButton;
        var reopenPoint = play.World.Viewport.ScreenPositionOf(reopenButton.Node);
        play.Tap(reopenPoint).Wait(0.5f);
        var easyPoint = play.World.Viewport.ScreenPositionOf(play.Get("简单"));
        for (var i = 0; i < 12; i++) play.Tap(easyPoint).Wait(0.1f).Tap(reopenPoint).Wait(0.1f);
    }

    /// <summary>Opens the page on which the child picks a car, and shakes the finger there.</summary>
    static void ShakeCars(Play play)
    {
        var page = play.World.Find<CharacterScroller>(includeHidden: true)!.Node;
        page.Open();
        ShakeFinger(play);
    }

    static void PauseMatch(Play play)
    {
        // In this game, 开始 only leads to a page with the settings of the match.
        play.Get<zmzqUnifiedSceneManager>().Play();
        for (var i = 0; i < 20; i++) play.Tap(Key.P).Wait(0.07f);
    }

    /// <summary>Plays without looking for flashes, which is much faster.</summary>
    static void SkipUntil(Play play, Func<bool> isReached, Action? act = null)
    {
        var detector = play.Watcher;
        play.Watcher = null;
        play.Until(isReached, act);
        play.Watcher = detector;
    }
}
