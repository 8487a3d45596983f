using Whale.Dichoptic.CardPairs;
using Whale.Dichoptic.CountFruit;
using Whale.Dichoptic.CrowdedFruit;
using Whale.Dichoptic.FallingFruit;
using Whale.Dichoptic.FlagSearch;
using Whale.Dichoptic.FriendEggs;
using Whale.Dichoptic.NumbersInOrder;
using Whale.Dichoptic.PairElimination;
using Whale.Dichoptic.SpaceShooter;
using Whale.Dichoptic.SwingingCannon;
using Whale.Dichoptic.Tadpole;
using Whale.Dichoptic.TargetFish;
using Whale.Dichoptic.TurningRows;
using Whale.Dichoptic.Wolves;
using Whale.Frame;
using Whale.Jumps.BallPlatformer;
using Whale.Jumps.ChargeHop;
using Whale.Jumps.ColourJump;
using Whale.Jumps.FallingFloors;
using Whale.Jumps.LoopJumper;
using Whale.Jumps.SlashDots;
using Whale.Jumps.TwoBalls;
using Whale.Jumps.WaveHopper;
using Whale.Kit.Showcase;
using Whale.LinePuzzles.BlockAttach;
using Whale.LinePuzzles.DotLines;
using Whale.LinePuzzles.LiquidSort;
using Whale.LinePuzzles.OneStroke;
using Whale.LinePuzzles.PairLinking;
using Whale.LinePuzzles.PathConnect;
using Whale.MatchPuzzles.FallingBlocks;
using Whale.MatchPuzzles.FruitBoss;
using Whale.MatchPuzzles.FruitLink;
using Whale.MatchPuzzles.FruitMerge;
using Whale.MatchPuzzles.MatchBattle;
using Whale.MatchPuzzles.NumberTiles;
using Whale.MatchPuzzles.SpecialMatch;
using Whale.MatchPuzzles.TripleTiles;
using Whale.Media.ColouringBook;
using Whale.Media.PictureBooks;
using Whale.Media.VideoPlayer;
using Whale.PlacementPuzzles.BlockPuzzle;
using Whale.PlacementPuzzles.CarEscape;
using Whale.PlacementPuzzles.CarPark;
using Whale.PlacementPuzzles.CountingHouse;
using Whale.PlacementPuzzles.CubeChain;
using Whale.PlacementPuzzles.FindPictures;
using Whale.PlacementPuzzles.GravityTiles;
using Whale.PlacementPuzzles.HiddenObjects;
using Whale.PlacementPuzzles.MemoryCards;
using Whale.PlacementPuzzles.Seesaw;
using Whale.Runners.BridgeRunner;
using Whale.Runners.ColourBall;
using Whale.Runners.FruitJumper;
using Whale.Runners.HeroDash;
using Whale.Runners.HillBike;
using Whale.Runners.LaneCar;
using Whale.Runners.RoadRunner;
using Whale.Runners.SpeedTunnel;
using Whale.Runners.StepJumper;
using Whale.Runners.StripSwapper;
using Whale.Runners.TortoiseHare;
using Whale.Runners.TrunkRunner;
using Whale.Runners.ZigZagTunnel;
using Whale.Shooters.Archer;
using Whale.Shooters.BlockShooter;
using Whale.Shooters.CannonMonsters;
using Whale.Shooters.Crosshair;
using Whale.Shooters.EscapeShooter;
using Whale.Shooters.PlanetDefence;
using Whale.Shooters.PlaneWar;
using Whale.Shooters.RivalShooter;
using Whale.Shooters.Turntable;
using Whale.SportsBoard.Basketball;
using Whale.SportsBoard.ChineseChess;
using Whale.SportsBoard.FiveInARow;
using Whale.SportsBoard.FlickSoccer;
using Whale.TapGames.BallGap;
using Whale.TapGames.BirdCatch;
using Whale.TapGames.BrickBreaker;
using Whale.TapGames.CattleDisc;
using Whale.TapGames.CoinsStars;
using Whale.TapGames.FrogTongue;
using Whale.TapGames.FruitCatch;
using Whale.TapGames.GarbageSorting;
using Whale.TapGames.MissileDodge;
using Whale.TapGames.MoleTapping;
using Whale.TapGames.Pins;
using Whale.TapGames.ProtectCat;
using Whale.TapGames.RisingBall;
using Whale.TapGames.Snake;
using Whale.TapGames.StopWatch;
using Whale.TapGames.TapBird;
using Whale.TapGames.TowerStacking;
using Whale.TapGames.TruckCatch;
using Whale.Vision.CiliarySweep;
using Whale.Vision.EyeMusclePath;
using Whale.Vision.FlipperLens;
using Whale.Vision.GaborTraining;
using Whale.Vision.Gratings;
using Whale.Vision.Looming;
using Whale.Vision.PicturePairs;
using Whale.Vision.PursuitSquare;
using Whale.Vision.RingAndFish;
using Whale.Vision.SupplyDrop;
using Whale.Vision.WhaleClimb;
using Whale.Vision.ZongheJirouXunlian;

namespace Whale.App;

/// <summary>
/// All scenes of the app. The first one opens when the app starts. To add a game, add a line to its category. Games that were made to
/// train what the category is for come first. The names of the scenes are fixed, even odd ones such as "05yongjizhaoshuiguo".
/// </summary>
static class Scenes
{
    public static readonly IReadOnlyList<ListedScene> All =
    [
        // The main screen is created only after this list is complete, so All isn't null then.
        // It doesn't belong to a game. So "Frame" isn't a namespace, as for all other scenes, but only has to differ from these.
        new("MainScene", "小鲸鱼训练", Emoji: "spouting-whale", ListedScene.NotOnMainScreen, Game: "Frame", () => new MainScene(All!)),

        // Further pages of games, and demos that show how games are made.
        .. Category(ListedScene.NotOnMainScreen,
            Scene<ControlsScene>("Controls", "按钮和开关"),
            Scene<PanelsScene>("Panels", "面板"),
            Scene<ListScene>("List", "列表"),
            Scene<EffectsScene>("Effects", "动一动"),
            Scene<SolidsScene>("Solids", "立体积木"),
            Scene<QuizScene>("Quiz", "数一数"),
            Scene<CatchScene>("Catch", "接苹果"),
            Scene<LinkScene>("Link", "水果连连看"),
            Scene<LevelsScene>("Levels", "选择关卡"),
            Scene<WalkScene>("Walk", "去散步"),
            Scene<SortScene>("Sort", "送回家"),
            Scene<FollowScene>("Follow", "跟着看"),
            Scene<GratingsScene>("Gratings", "会动的条纹背景"),
            Scene<StripesScene>("Stripes", "不动的条纹背景"),
            Scene<CharacterSelectionScene>("CharacterSelection", "选一个伙伴"),
            Scene<TrunkCharactersScene>("ymxzCharacterSelection", "选一个伙伴"),
            Scene<PetScene>("Pet", "鲸鱼长大"),
            Scene<DrawingScene>("Game", "涂一张画"), // a colouring page, in spite of its name
            Scene<FbGameplayScene>("FbGameplay", "飞机追小鸟"),
            Scene<FbdGameScene>("FbdGameScene", "糖果大炮"),
            Scene<GravityEditorScene>(GravityEditorScene.Name, "自己做一关"),
            Scene<PathConnectEditorScene>(PathConnectScene.EditorName, "画一关彩灯"),
            Scene<CiliarySweepDebugScene>("CiliarySweepDebug", "小球左右走（调试）")),

        // Fine detail: small objects, one object among many, and fine stripes over a film.
        .. Category("精细刺激训练",
            Scene<GaborTrainingScene>("GaborTraining", "小小的条纹", "magnifying-glass-tilted-left"),
            // Each picture book is a film on the training server.
            Scene("PictureBooks", "图画书", "open-book", () => new PictureBookScene(TrVideos.Request)),
            Scene<CrowdedFruitScene>("05yongjizhaoshuiguo", "找水果", "grapes"),
            Scene<TargetFishScene>("TargetFish", "找小鱼", "tropical-fish"),
            Scene<TadpoleScene>("Tadpole", "小蝌蚪找妈妈", "frog"),
            Scene<FlagSearchScene>("FlagSearch", "找国旗", "triangular-flag"),
            Scene<FindPicturesScene>("FindPictures", "找一找", "framed-picture"),
            Scene<HiddenObjectsScene>("HiddenObjects", "东西在哪里", "teddy-bear"),
            Scene<FriendEggsScene>("FriendEggs", "找朋友", "egg"),
            Scene<WolvesScene>("Wolves", "羊群里的狼", "wolf"),
            Scene<TurningRowsScene>("TurningRows", "转一转", "candy"),
            Scene<FruitBossScene>("FruitBoss", "水果打怪兽", "crab"),
            Scene<FiveInARowScene>("FiveInARow", "五子棋") with { Picture = () => FiveInARowScene.Stones },
            Scene<ChineseChessScene>("ChineseChess", "中国象棋") with { Picture = () => ChineseChessScene.General },
            Scene<VideoPlayerScene>("VideoPlayer", "看视频", "film-frames")),

        // Anti-suppression: the brain stops ignoring the weak eye.
        .. Category("脱抑制训练",
            Scene<FallingFruitScene>("FallingFruit", "水果掉下来", "red-apple"),
            Scene<TortoiseHareScene>("TortoiseHare", "龟兔赛跑", "turtle"),
            Scene<SpaceShooterScene>("yuzhoudazhan", "宇宙大战", "rocket"),
            Scene<SwingingCannonScene>("SwingingCannon", "大炮打怪兽", "alien-monster"),
            Scene<NumbersInOrderScene>("NumbersInOrder", "数字泡泡", "input-numbers"),
            Scene<FbdMainMenuScene>("FbdMainMenu", "糖果大炮", "candy"),
            Scene<RivalShooterScene>("RivalShooter", "太空赛跑", "flying-saucer"),
            Scene<PlaneWarScene>("PlaneWar", "小猫开飞机", "cat-face"),
            Scene<PlanetDefenceScene>("baoweixingxing", "保卫星球", "globe-showing-asia-australia"),
            Scene<EscapeShooterScene>("EscapeShooter", "逃出去", "glowing-star"),
            Scene<BlockShooterScene>("BlockShooter", "数字方块", "spouting-whale"),
            Scene<CrosshairScene>("Crosshair", "瞄准小飞机", "small-airplane"),
            Scene<SlashDotsScene>("SlashDots", "小猫切水果", "kiwi-fruit"),
            Scene<MoleTappingScene>("MoleTapping", "打地鼠", "hammer")),

        // Simultaneous perception: both eyes see at the same time.
        .. Category("同时视训练",
            Scene<SupplyDropScene>("SupplyDrop", "空投包裹", "small-airplane"),
            Scene<RingAndFishScene>("RingAndFish", "套小鱼", "ring-buoy"),
            Scene<LaneCarScene>("LaneCar", "小汽车上路", "oncoming-automobile"),
            Scene<SeesawScene>("Seesaw", "跷跷板", "balance-scale"),
            Scene<CoinsStarsScene>("CoinsStars", "接金币和星星", "coin"),
            Scene<BallGapScene>("BallGap", "毛毛虫守门", "soccer-ball"),
            Scene<CarParkScene>("CarPark", "汽车大炮", "castle"),
            Scene<CountFruitScene>("CountFruit", "数苹果", "green-apple"),
            Scene<CountingHouseScene>("CountingHouse", "数数小房子", "house-with-garden"),
            Scene<ProtectCatScene>("ProtectCat", "保护小猫", "cat-face"),
            Scene<PinsScene>("Pins", "插蜡烛", "birthday-cake"),
            Scene<PairLinkingScene>("shouqianshou", "手牵手", "rabbit-face"),
            Scene<FruitCatchScene>("FruitCatch", "接水果", "strawberry"),
            Scene<TwoBallsScene>("shuangqiu", "双球转转", "cherries"),
            Scene<CattleDiscScene>("NiGameScene", "小牛上星球", "cow-face")),

        // Fusion: the pictures of both eyes become one.
        .. Category("融合视训练",
            Scene<PicturePairsScene>("PicturePairs", "两张变一张", "butterfly"),
            Scene<WhaleClimbScene>("WhaleClimb", "鲸鱼往上游", "spouting-whale"),
            Scene<MemoryCardsScene>("MemoryCards", "动物翻牌", "tiger-face"),
            Scene<CardPairsScene>("CardPairs", "动物找朋友", "paw-prints"),
            Scene<PairEliminationScene>("PairElimination", "动物上船", "ferry"),
            Scene<TripleTilesScene>("TripleTiles", "三个一样", "joker"),
            Scene<xxlMatchScene>("SpecialMatch", "动物排排队", "koala"),
            Scene<NumberTilesScene>("NumberTiles", "小动物长大了", "spiral-shell"),
            Scene<BlockPuzzleScene>("BlockPuzzle", "拼拼图", "puzzle-piece"),
            Scene<LiquidSortScene>("03daoshuiping", "倒水瓶", "test-tube"),
            Scene<BlockAttachScene>("MainMenu", "颜色拼拼乐", "artist-palette"), // a game, in spite of its name
            Scene<MatchBattleScene>("MatchBattle", "小猫魔法师", "magic-wand"),
            Scene<FruitLinkScene>("SglMainScene", "叫醒水果", "strawberry"),
            Scene<FruitMergeScene>("FruitMerge", "合成大西瓜", "watermelon")),

        // Stereopsis: seeing depth.
        .. Category("立体视训练",
            Scene<LoomingScene>("Looming", "小球飞过来", "comet"),
            Scene<BridgeRunnerScene>("jiaochaqiao", "小桥快跑", "bridge-at-night"),
            Scene<TrunkRunnerScene>("03yimianxingzhe", "树干快跑", "wood"),
            Scene<RoadRunnerScene>("RoadRunner", "公路快跑", "motorway"),
            Scene<ZigZagTunnelScene>("ZigZagTunnel", "弯弯的小路", "yarn"),
            Scene<ColourBallScene>("jisuxiaoqiu", "极速小球", "volleyball"),
            Scene<CubeChainScene>("CubeChain", "方块接龙", "glowing-star"),
            Scene<SpeedTunnelScene>("SpeedTunnel", "极速隧道", "cyclone"),
            Scene<RisingBallScene>("RisingBall", "小球往下跳", "bubbles"), // The platforms rise, and the ball falls through their gaps.
            Scene<HillBikeScene>("HillBike", "山地摩托车", "motorcycle"),
            Scene<BasketballScene>("tlToulanGame", "投篮", "basketball"),
            Scene<TowerStackingScene>("TowerStacking", "搭高楼", "houses"),
            Scene<ChargeHopScene>("ChargeHop", "小兔蹦蹦", "rabbit"),
            Scene<WaveHopperScene>("WaveHopper", "跳跳方块", "frog")),

        // For strabismus (a squint): these games train both eyes to move together.
        .. Category("斜视训练",
            Scene<PursuitSquareScene>("PursuitSquare", "小球绕方块", "tennis"),
            Scene<EyeMusclePathScene>("EyeMusclePath", "小球走四方", "compass"),
            Scene<ZongheJirouXunlianScene>("ZongheJirouXunlian", "小球转圈圈", "ferris-wheel"),
            Scene<CiliarySweepScene>("CiliarySweep", "小球左右走", "ping-pong"),
            Scene<FlipperLensScene>("FlipperLens", "翻转拍", "glasses"),
            Scene<MissileDodgeScene>("MissileDodge", "躲开导弹", "airplane"),
            Scene<StripSwapperScene>("StripSwapper", "太空翻翻跑", "monkey-face"),
            Scene<StepJumperScene>("StepJumper", "小企鹅过河", "penguin"),
            Scene<HeroDashScene>("HeroDash", "向前冲", "dolphin"),
            Scene<FruitJumperScene>("FruitJumper", "水果跳跳跳", "tangerine"),
            Scene<FbMainMenuScene>("FbMainMenu", "飞机追小鸟", "parrot"),
            Scene<ArcherScene>("Archer", "小狐狸射气球", "bow-and-arrow"),
            Scene<SnakeScene>("Snake", "贪吃蛇", "snake"),
            Scene<TapBirdScene>("murenblatz", "小鸟飞飞", "baby-chick"),
            Scene<FallingFloorsScene>("wujinxialuo", "熊猫下楼", "panda"),
            Scene<LoopJumperScene>("LoopJumper", "小仓鼠跑圈圈", "hamster"),
            Scene<ColourJumpScene>("ColourJump", "水母跳跳", "jellyfish")),

        // Hand-eye coordination.
        .. Category("协同训练",
            Scene<DotLinesScene>("DotLines", "连线", "thread"),
            Scene<OneStrokeScene>("OneStroke", "一笔画", "lady-beetle"),
            Scene<CarEscapeScene>("CarEscape", "汽车出去玩", "automobile"),
            Scene<GravityTilesScene>(GravityTilesScene.Name, "转动的房间", "triangular-flag"),
            Scene<PathConnectScene>(PathConnectScene.Name, "接彩灯", "light-bulb"),
            Scene<FallingBlocksScene>("FallingBlocks", "方块掉下来") with { Picture = () => FallingBlocksScene.PieceOfFour },
            Scene<BallPlatformerScene>("BallPlatformer", "小球回家", "door"),
            Scene<AlbumScene>("Album", "涂色本", "artist-palette"),
            Scene<BrickBreakerScene>("BrickBreaker", "打砖块", "brick"),
            Scene<GarbageSortingScene>("GarbageSorting", "垃圾分类", "wastebasket"),
            Scene<TruckCatchScene>("TruckCatch", "小球装车", "delivery-truck"),
            Scene<FrogTongueScene>("zhcMainGame", "青蛙吐舌头", "frog"),
            Scene<TurntableScene>("Turntable", "转盘打气球", "balloon"),
            Scene<FlickSoccerScene>("FlickSoccer", "弹弹足球", "soccer-ball"),
            Scene<StopWatchScene>("StopWatch", "十秒挑战", "stopwatch")),
    ];

    /// <summary>Puts scenes into a category.</summary>
    static IEnumerable<ListedScene> Category(string category, params ListedScene[] scenes) =>
        scenes.Select(scene => scene with { Category = category });

    static ListedScene Scene<T>(string name, string title, string emoji = "") where T : Scene, new() => Scene(name, title, emoji, () => new T());

    static ListedScene Scene<T>(string name, string title, string emoji, Func<T> make) where T : Scene =>
        new(name, title, emoji, Category: "", Game: typeof(T).Namespace!, make);
}
