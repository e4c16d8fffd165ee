namespace OrrinKRAE.Mobile;

/// <summary>The title bar of a full window.</summary>
public static class PanTitle
{
    public static void Bind(TitleBarView bar, Action close)
    {
        bar.Return.OnTap(close);
        bar.Close.OnTap(close);
    }

    /// <summary>The same for a bar whose buttons go by their names.</summary>
    public static void BindNamed(UiView? bar, Action close)
    {
        bar?.Find("Close_Btn").OnTap(close);
        bar?.Extra("Return_Btn").OnTap(close);
    }
}
