namespace Whale.Runners.RoadRunner;

/// <summary>The child drives a car on a road with five lanes, avoids other cars and collects coins.</summary>
public sealed class RoadRunnerScene : CharacterGameScene
{
    protected override IReadOnlyList<Character> Characters => Vehicles.All;

    protected override void Build()
    {
        Add<DailyRewardController>();
        var camera = Add<Camera>();
        camera.IsPerspective = true;
        camera.Background = Color.Hex("#CDEEFF");
        var sky = Add<Sky>();
        sky.Above = Color.Hex("#2F8FE6");
        sky.FogStart = 110;
        sky.FogEnd = 250;
        sky.Bend = new(0, -5); // The road curves down, as on a small planet.
        Root.AddChild("Clouds").Add(new Clouds { Camera = camera.Node });

        var game = Add<kbscGameManager>();
        game.road = Root.AddChild("Road").Add<Road>();
        var player = Root.AddChild("Player").Add<kbscPlayerController>();
        game.playerController = player;
        player.game = game;
        player.road = game.road;
        player.particle = Root.AddChild("Wind").Add(new SpeedLines { Car = player.Node });
        game.cameraController = camera.Node.Add(new kbscCameraController { Player = player, Camera = camera });

        var screens = Add(new kbscUIManager { game = game, playerController = player });
        screens.blur = camera.Node.AddChild("Blur").Add<kbscBlurOptimized>().Node;
        screens.dailyRewardBtns = [GiftButton(), GiftButton()];
        // These two counters belong to no page, so they are always visible.
        BestCounter().At(Anchor.TopLeft);
        CoinCounter().At(Anchor.TopRight);

        var characterPage = CharacterPage(isCircle: true);
        var soundPage = SoundPage();
        Pages(
            StartPage("公路快跑",
                Drawing(new SwipeDemo(), 760, 330),
                Text("左右滑动，绕开前面的车！往上滑，开得更快。"),
                Row(
                    CarButton(),
                    SoundButton(),
                    screens.dailyRewardBtns[0],
                    Button(Icons.Play, "开始", click: game.Play))),
            game.gamePanel = Layer(
                ScoreCounter().At(Anchor.Top),
                screens.velocityText = Counter(Art.Emoji("high-voltage"), "0").At(Anchor.BottomRight)),
            game.overPanel = ScorePage("这次就开到这儿！",
                counters: [screens.velocityNote = Counter(Art.Emoji("high-voltage"), "0"), CoinCounter()],
                buttons: [CarButton(), SoundButton(), screens.dailyRewardBtns[1], Button(Icons.Again, "再试一次", click: game.Play)]),
            characterPage,
            soundPage,
            screens.rewardPage = RewardPage());

        Button CarButton() => Button(Art.Emoji("automobile"), Theme.Blue, () => characterPage.Open());

        Button SoundButton() => Button(Art.Icon("speaker"), Theme.Blue, () => soundPage.Open());

        Button GiftButton()
        {
            var button = Button(Art.Emoji("wrapped-gift"), kbscUIManager.RewardReadyText, Theme.Pink, screens.GrabDailyReward);
            // Makes the button narrow enough for all buttons of the result page to fit beside the back arrow.
            button.Node.Get<Layout>()!.Padding = new(24);
            return button;
        }
    }
}
