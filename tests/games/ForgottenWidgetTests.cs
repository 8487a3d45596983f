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
        foreach (var scene in ScenesOfGames.Of(game))
        {
            if (scene.Name == SceneWithoutActions) continue;

            var root = Play.Open(scene.Create()).World.SceneRoot;
            var usedNodes = ReferencedNodes.In(root);
            var deadButtons = root.GetAllInChildren<Button>().FindAll(button => !IsUsed(button, usedNodes));
            Assert.True(deadButtons.Count == 0, $"These buttons of {scene.Name} do nothing: {Describe(deadButtons)}");
        }
    }

    static bool IsUsed(Button button, HashSet<Node> usedNodes)
    {
        var isMuteButton = button.Node.Get<MuteSwitch>() != null; // adds its listener only when its page first opens
        return isMuteButton || usedNodes.Contains(button.Node) || HasListener(button);
    }

    static bool HasListener(Button button)
    {
        Signal[] signals = [button.Clicked, button.Pressed, button.Released];
        var listeners = signals.SelectMany(ListenersOf);
        // The look of each button listens too, to play the sound of a click.
        return listeners.Any(listener => listener.Target is not ButtonLook);
    }

    /// <summary>Reads a private field of the signal, because only tests need to know its listeners.</summary>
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
            var widgetsBesidePages = pages.Node.Parent!.Children.Where(widget => widget != pages.Node);
            var forgottenWidgets = widgetsBesidePages.Where(widget => BelongsOnPage(widget, usedNodes)).ToList();
            Assert.True(forgottenWidgets.Count == 0, $"These widgets of {scene.Name} aren't on a page: {Describe(forgottenWidgets)}");
        }
    }

    static bool BelongsOnPage(Node widget, HashSet<Node> usedNodes)
    {
        var isBackground = widget.Get<Box>()!.Size == Screen.Size;
        var isInFrontOfAllPages = widget.Get<Canvas>() != null; // A canvas of its own changes the drawing order.
        if (isBackground || isInFrontOfAllPages) return false;

        // Nobody places a widget in the middle of all pages on purpose. And if the game changes a widget, it belongs to the round.
        var isInMiddle = widget.LocalPosition2D == default;
        return isInMiddle || usedNodes.Contains(widget);
    }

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
