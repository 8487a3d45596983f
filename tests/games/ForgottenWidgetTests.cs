using System.Reflection;
using KitPages = Whale.Kit.Pages;

namespace Whale.Tests.Games;

/// <summary>Finds widgets that a scene creates but never uses, even on pages that are hidden when the scene opens.</summary>
public class ForgottenWidgetTests
{
    /// <summary>This scene only shows developers how buttons look.</summary>
    const string SceneWithoutActions = "Controls";

    public static TheoryData<string> Games => ScenesOfGames.Games;

    [Theory]
    [MemberData(nameof(Games))]
    public void Each_button_has_a_listener_or_is_used_by_a_component(string game)
    {
        foreach (var scene in ScenesOfGames.Of(game).Where(scene => scene.Name != SceneWithoutActions))
        {
            var root = Play.Open(scene.Create()).World.SceneRoot;
            var usedNodes = ReferencedNodes.In(root);
            var deadButtons = root.GetAllInChildren<Button>().FindAll(button => !HasListener(button) && !usedNodes.Contains(button.Node));
            // A mute button adds its listener when its page first opens.
            deadButtons.RemoveAll(button => button.Node.Get<MuteSwitch>() != null);
            Assert.True(deadButtons.Count == 0, $"These buttons of {scene.Name} do nothing: {Describe(deadButtons)}");
        }
    }

    static bool HasListener(Button button)
    {
        Signal[] signals = [button.Clicked, button.Pressed, button.Released];
        // The look of each button listens too, to play the sound of a click.
        return signals.SelectMany(ListenersOf).Any(listener => listener.Target is not ButtonLook);
    }

    static List<Action> ListenersOf(Signal signal)
    {
        var field = typeof(Listeners<Action>).GetField("calls", BindingFlags.Instance | BindingFlags.NonPublic)!;
        return (List<Action>)field.GetValue(signal)!;
    }

    /// <summary>
    /// A widget that isn't added to any page stays directly on the screen, where all pages show it. Some are there on purpose, such as a
    /// coin counter in a corner.
    /// </summary>
    [Theory]
    [MemberData(nameof(Games))]
    public void Each_widget_is_on_its_page(string game)
    {
        foreach (var scene in ScenesOfGames.Of(game))
        {
            var root = Play.Open(scene.Create()).World.SceneRoot;
            if (root.GetInChildren<KitPages>() is not { } pages) continue;
            var usedNodes = ReferencedNodes.In(root);
            var widgetsBesidePages = pages.Node.Parent!.Children.Where(node => node != pages.Node && !CoversScreen(node) && !HasOwnCanvas(node));
            // Nobody places a widget in the middle of all pages. And a widget that the game changes belongs to the page of the round.
            var forgottenWidgets = widgetsBesidePages.Where(node => node.LocalPosition2D == default || usedNodes.Contains(node)).ToList();
            Assert.True(forgottenWidgets.Count == 0, $"These widgets of {scene.Name} aren't on a page: {Describe(forgottenWidgets)}");
        }
    }

    /// <summary>Whether a widget is as large as the screen, such as a background.</summary>
    static bool CoversScreen(Node widget) => widget.Get<Box>()!.Size == Screen.Size;

    /// <summary>Whether a widget has its own layer, because it belongs in front of all pages.</summary>
    static bool HasOwnCanvas(Node widget) => widget.Get<Canvas>() != null;

    static string Describe(IEnumerable<Entity> widgets)
    {
        return string.Join(", ", widgets.Select(PathOf));

        static string PathOf(Entity widget)
        {
            var node = widget as Node ?? ((Component)widget).Node;
            var text = node.GetInChildren<Label>()?.Text;
            return $"\"{text}\" ({node.Parent}/{node})";
        }
    }
}
