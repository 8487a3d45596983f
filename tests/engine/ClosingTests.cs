namespace Whale.Tests.Engine;

/// <summary>Tests what happens while the app continues after its window was closed, so that components can finish their work.</summary>
public class ClosingTests
{
    [Fact]
    public void The_game_stands_still()
    {
        var play = Play.Scene(scene => scene.Add<Game>());
        var game = play.Get<Game>();
        play.World.Root.AddChild("Service").Add<Upload>();
        var points = game.Points;
        play.World.ShutDown();
        Assert.Equal(points, game.Points);
    }

    [Fact]
    public void A_component_that_fails_doesnt_keep_the_others_from_finishing()
    {
        var play = Play.Scene(scene => scene.Add<FailingUpload>());
        var upload = play.World.Root.AddChild("Service").Add<Upload>();
        play.World.ShutDown();
        Assert.Equal(Upload.Duration, upload.FramesPassed);
    }

    sealed class Game : Component
    {
        public int Points { get; private set; }

        protected override void OnStart() => Every(0.1f, () => Points++);
    }

    sealed class Upload : Component
    {
        /// <summary>Number of frames until the upload has arrived.</summary>
        public const int Duration = 5;

        public int FramesPassed { get; private set; }

        protected override bool HasUnfinishedWork => FramesPassed < Duration;

        protected override void OnUpdate() => FramesPassed++;
    }

    sealed class FailingUpload : Component
    {
        protected override bool HasUnfinishedWork => throw new InvalidOperationException("The connection is gone.");
    }
}
