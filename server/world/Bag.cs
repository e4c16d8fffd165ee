using Proxa;

namespace OrrinKRAE.Server;

/// <summary>What somebody carries, in parts that each have their own room.</summary>
public sealed class Bag(List<Stack> stacks, Rules rules, Store store)
{
    /// <summary>Stacks in each part.</summary>
    public const int Size = 60;

    public int CountOf(int item) => stacks.Where(stack => stack.Item == item).Sum(stack => stack.Count);

    public PackType PackOf(Stack stack) => rules.Item(stack.Item)?.Pack ?? PackType.Item;

    /// <summary>Is there room for things, each with its number?</summary>
    public bool Fits(params IReadOnlyCollection<Gift> things) =>
        things.Where(thing => rules.Item(thing.Item) is { IsCurrency: false }).GroupBy(thing => thing.Item, thing => thing.Count)
            .Select(kind => (Rule: rules.Item(kind.Key)!, Count: kind.Sum()))
            .GroupBy(kind => kind.Rule.Pack, kind => StacksFor(kind.Rule, kind.Count))
            .All(pack => pack.Sum() <= Size - stacks.Count(stack => PackOf(stack) == pack.Key));

    /// <summary>Puts things in, onto their own kind first. All or nothing.</summary>
    public bool TryPut(int item, int count)
    {
        if (rules.Item(item) is not { } rule || count <= 0 || !Fits(new Gift(item, count)))
            return false;
        foreach (Stack stack in Open(rule))
        {
            int more = Math.Min(count, rule.Stack - stack.Count);
            stack.Count += more;
            count -= more;
        }
        while (count > 0)
        {
            int part = Math.Min(count, rule.Stack);
            stacks.Add(new Stack { Guid = store.NextId(), Item = item, Count = part });
            count -= part;
        }
        return true;
    }

    /// <summary>Takes so many of an item out, from the last stack on.</summary>
    public void Take(int item, int count) => Take([.. stacks.Where(stack => stack.Item == item).Reverse()], count);

    /// <summary>Takes so many things out, from the first of these stacks on.</summary>
    public void Take(Stack[] from, int count)
    {
        foreach (Stack stack in from)
        {
            int part = Math.Min(count, stack.Count);
            Take(stack, part);
            count -= part;
        }
    }

    public void Take(Stack stack, int count)
    {
        stack.Count -= count;
        if (stack.Count <= 0)
            stacks.Remove(stack);
    }

    /// <summary>How many new stacks it takes when those of its kind are full.</summary>
    private int StacksFor(ItemRule rule, int count) =>
        Math.Max(0, count - Open(rule).Sum(stack => rule.Stack - stack.Count) + rule.Stack - 1) / rule.Stack;

    /// <summary>Stacks that more of their kind can join. What is free stays free.</summary>
    private IEnumerable<Stack> Open(ItemRule rule) => stacks.Where(stack =>
        stack is { Bound: false, Locked: false } && stack.Item == rule.Id && stack.Count < rule.Stack);
}
