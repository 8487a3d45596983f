using Whale.App;
using Whale.Tests.Frame;

namespace Whale.Tests.Games;

/// <summary>Checks how much of the time in a game counts as training if the child has started a round and walks away.</summary>
public class TimeAloneTests
{
    const int Minute = 60;

    /// <summary>Games that train the eyes without any input.</summary>
    static readonly string[] WatchedGames =
        ["CiliarySweep", "EyeMusclePath", "Looming", "PicturePairs", "PursuitSquare", "ZongheJirouXunlian"];

    /// <summary>Buttons that lead into a round of a game without a <see cref="GameTrial"/>, in this order.</summary>
    static readonly string[] StartButtons = ["右眼", "开始", "开始训练", "没有卡"];

    public static TheoryData<string> Games =>
        [.. Scenes.All.Where(scene => scene.IsOnMainScreen).Select(GameTrial.NameOfGame)];

    [Theory]
    [MemberData(nameof(Games))]
    public void Two_minutes_alone_count_as_one_unless_the_child_only_watches(string game)
    {
        var play = BeginRound(game);
        play.UpdateRate = 20; // This is faster, and precise enough.
        var trainedSeconds = play.CountTraining(2 * Minute);
        var expectedSeconds = WatchedGames.Contains(game) ? 2 * Minute : Minute;
        Assert.Equal(expectedSeconds, trainedSeconds);
    }

    internal static Play BeginRound(string game)
    {
        if (GameTrial.Games.Contains(game)) return GameTrial.Open(game).Play;

        var scene = ScenesOfGames.Of(game).First(scene => scene.IsOnMainScreen);
        var play = Play.Open(scene.Create());
        foreach (var button in StartButtons)
        {
            const float secondsToOpenPage = 0.7f;
            if (play.World.FindByNameOrText(button) != null) play.Tap(button).Wait(secondsToOpenPage);
        }
        return play;
    }
}
