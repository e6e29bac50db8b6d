export { StyleSheet, Text, View } from 'react-native';
